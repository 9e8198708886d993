/*
 * Connects an event of one component to a method of another through reflection. The binder uses
 * the static lookups to check a pair before it adds a binding with its four fields filled in. On
 * creation the names are resolved again and a handler is subscribed. Each event then goes through
 * Handle or HandleValue into Call, which picks the argument and invokes the method.
 */
using System.Reflection;

namespace Moxa.Engine.Loading;

/// <summary>
/// Calls a method when an event is raised. Both are stored by name, so that in a copied object, the copy's event calls the copy's method.
/// </summary>
public sealed class EventBinding : Component
{
    internal const BindingFlags Methods = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    [SceneField]
    public Component Source { get; set; } = null!;
    [SceneField]
    public string Event { get; set; } = "";
    [SceneField]
    public Component Target { get; set; } = null!;
    [SceneField]
    public string Method { get; set; } = "";

    private MethodInfo _method = null!;

    /// <summary>
    /// Goes up class by class because reflection leaves out the private methods of base classes;
    /// the most derived match wins.
    /// </summary>
    internal static MethodInfo? FindMethod(Component component, string name)
    {
        for (var type = component.GetType(); type is not null && type != typeof(Component); type = type.BaseType)
            if (type.GetMethods(Methods | BindingFlags.DeclaredOnly)
                .FirstOrDefault(m => m.Name == name && m.GetParameters().Length <= 1) is { } method)
                return method;
        return null;
    }

    internal static bool CanCall(MethodInfo method, Component source, EventInfo raised) => method.GetParameters() switch
    {
        [] => true,
        [var only] => only.ParameterType.IsInstanceOfType(source) || only.ParameterType.IsAssignableFrom(Value(raised)),
        _ => false,
    };

    protected override void OnCreated()
    {
        _method = FindMethod(Target, Method) ?? throw new InvalidOperationException($"{Target.GetType().Name} has no method '{Method}'.");
        var raised = Source.GetType().GetEvent(Event)!;
        var value = Value(raised);
        // The delegate must have the event's exact type, so HandleValue is closed over the value's
        // type: an Action<bool> event gets HandleValue<bool>.
        var handler = value is null
            ? new Action(Handle)
            : typeof(EventBinding).GetMethod(nameof(HandleValue), Methods)!.MakeGenericMethod(value)
                .CreateDelegate(raised.EventHandlerType!, this);
        Listen(() => raised.AddEventHandler(Source, handler), () => raised.RemoveEventHandler(Source, handler));
    }

    /// <summary>
    /// Null for an event without a value, which CanCall then matches with no parameter type.
    /// </summary>
    private static Type? Value(EventInfo raised) =>
        raised.EventHandlerType is { IsGenericType: true } type ? type.GetGenericArguments()[0] : null;

    private void Handle() => Call(null);

    private void HandleValue<T>(T value) => Call(value);

    private async void Call(object? value)
    {
        try
        {
            // The source goes before the value, so for an Action<bool> event a bool parameter gets
            // the value, but an object parameter gets the source.
            object?[] arguments = _method.GetParameters() switch
            {
                [] => [],
                [var only] when only.ParameterType.IsInstanceOfType(Source) => [Source],
                _ => [value],
            };
            // Unwrapped exceptions let the catch below recognise a cancellation, and awaiting the
            // task brings its later failures here too.
            if (_method.Invoke(Target, BindingFlags.DoNotWrapExceptions, null, arguments, null) is Task task) await task;
        }
        catch (OperationCanceledException) { }      // A click may cancel a task that an earlier click started.
        catch (Exception e) { World.Report(e); }
    }
}
