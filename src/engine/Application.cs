using System.Diagnostics;
using System.Globalization;
using System.Reflection;
using Shared.Platform.Logger;

namespace Moxa.Engine;

/// <summary>The program and the machine on which it runs. The members that need a window are overridden in src/desktop.</summary>
public class Application
{
    /// <summary>The program's version: two to four numbers with dots between them.</summary>
    public string Version { get; init; } = (Assembly.GetEntryAssembly() ?? typeof(Application).Assembly).GetName().Version!.ToString(3);

    /// <summary>The folder for the player's own files.</summary>
    public string DataFolder { get; init; } =
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
            "Moxa");

    /// <summary>The language and country of the machine, such as "en-GB".</summary>
    public string Locale { get; init; } = CultureInfo.CurrentUICulture.Name;

    /// <summary>Megabytes of memory that the program may use.</summary>
    public int Memory { get; init; } = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    public virtual string Clipboard { get; set; } = "";

    /// <summary>True after <see cref="Quit"/>: the main loop ends after the current frame.</summary>
    public bool IsQuitting { get; private set; }

    public void Quit() => IsQuitting = true;

    public static bool IsWebAddress(string? text) =>
        Uri.TryCreate(text, UriKind.Absolute, out var page) && page.Scheme is "http" or "https";

    /// <summary>Whether this system has a way to show notifications.</summary>
    public virtual bool CanNotify => false;

    /// <summary>Shows a notification on the player's desktop, if that is possible.</summary>
    /// <param name="clicked">Called on any thread when the player clicks the notification.</param>
    /// <returns>Dispose of this object to remove the notification. Null if none could be shown.</returns>
    public virtual IDisposable? Notify(string title, string body, Action clicked) => null;

    /// <summary>Brings the game's window back and to the front.</summary>
    public virtual void ShowWindow()
    {
    }

    /// <summary>Shows a page in the player's browser.</summary>
    public virtual void OpenPage(string address)
    {
        // Refuse everything but web addresses: if this were the path of a program, the system would start it.
        if (!IsWebAddress(address)) throw new ArgumentException($"'{address}' is no address of a web page.");
        try { Process.Start(new ProcessStartInfo(new Uri(address).AbsoluteUri) { UseShellExecute = true })?.Dispose(); }
        catch (Exception e) when (e is System.ComponentModel.Win32Exception or FileNotFoundException) { Log.Error(e); }
    }
}
