using Shared.Platform.Logger;

namespace Moxa.Content.Pictures;

/// <summary>Whoever takes a picture wants to know what is missing in it.</summary>
internal sealed class Complaints : ILogPrinter
{
    private readonly HashSet<string> _said = [];

    public void Info(string module, string message) { }

    public void Error(Exception? exception)
    {
        var complaint = $"{exception}";
        if (_said.Add(complaint)) Console.Error.WriteLine(complaint);       // Many fail anew in every frame.
    }
}
