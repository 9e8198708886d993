using System.Reflection;

namespace GameBenchmarks;

/// <summary>A static method that plays the whole game without a window, and prints what something costs.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class MeasurementAttribute : Attribute;

/// <summary>Runs all measurements, or those whose name contains the argument.</summary>
public static class Program
{
    public static void Main(string[] args)
    {
        var methods = typeof(Program).Assembly.GetTypes().SelectMany(type => type.GetMethods());
        foreach (var method in methods.Where(method => method.GetCustomAttribute<MeasurementAttribute>() is not null))
        {
            var name = $"{method.DeclaringType!.Name}.{method.Name}";
            if (args is [var wanted] && !name.Contains(wanted, StringComparison.OrdinalIgnoreCase)) continue;
            Console.WriteLine(name);
            method.Invoke(null, null);
        }
    }
}
