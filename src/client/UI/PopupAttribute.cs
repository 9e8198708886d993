using System.Reflection;

namespace Game.UI;

/// <summary>How urgent a queued popup is. Values in between are allowed.</summary>
public static class PopupPriority
{
    public const int Unspecified = 0, Low = 100, Common = 200, High = 300, Urgent = 400;
}

/// <summary>A popup's file, and its place in the queue.</summary>
/// <param name="sceneName">The popup's file in content/ui/popups.</param>
/// <param name="blockedByTutorial">Whether the popup waits while a tutorial runs.</param>
/// <param name="possibleChildren">The popups that may open on top of this one. All others wait until this one has closed.</param>
[AttributeUsage(AttributeTargets.Class)]
public sealed class PopupAttribute(string sceneName, int priority, bool blockedByTutorial, params string[] possibleChildren) : Attribute
{
    public PopupAttribute(string sceneName) : this(sceneName, PopupPriority.Unspecified, false) { }

    public string SceneName => sceneName;
    public int Priority => priority;
    public bool BlockedByTutorial => blockedByTutorial;
    public IReadOnlyList<string> PossibleChildren => possibleChildren;

    /// <summary>
    /// Whether requests for the popup are never dropped: when <see cref="PopupsPromisesList.Force"/> lets another popup open first, this
    /// one waits at the head of the queue. For popups that nobody would request again, such as new cat tokens or a board's HUD.
    /// </summary>
    public bool IsNeverDropped { get; init; }

    /// <summary>The attribute of a popup class, or a default one with the name of the class.</summary>
    public static PopupAttribute Of(Type popup) => popup.GetCustomAttribute<PopupAttribute>() ?? new(popup.Name);
}
