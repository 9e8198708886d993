using Shared.Platform.Logger;

namespace Moxa.Content.Pictures;

/// <summary>Prints all errors, because they say what is missing in a picture.</summary>
internal sealed class Complaints : ILogPrinter
{
    private readonly HashSet<string> _said = [];

    public void Info(string module, string message) { }

    public void Error(Exception? exception)
    {
        var complaint = $"{exception}";
        if (_said.Add(complaint)) Console.Error.WriteLine(complaint);       // Many errors come again in every frame.
    }
}
