using System.Reflection;
using Game.Managers;
using Game.UI;
using Game.UI.Bubbles;
using static Game.UI.UIManager;

namespace Moxa.Content.Pictures;

/// <summary>
/// One way to show a popup filled: by its <see cref="Popup.DebugOpen"/>, or by a method with a <see cref="SampleAttribute"/>.
/// </summary>
public sealed record PopupSample(string Name, Type Popup, Func<Task> Open, bool NeedsOwnTown = false, int Days = PopupSample.UsualDays)
{
    public const int UsualDays = 30;

    private const string DefaultName = "Default";

    public static IReadOnlyList<Type> PopupClasses { get; } =
        [.. typeof(Popup).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Popup)) && !type.IsAbstract)];

    public static IReadOnlyList<PopupSample> All { get; } = FindAll();

    /// <summary>The sample with this name, or else the first sample of the popup with this name.</summary>
    public static PopupSample? Find(string name) =>
        All.FirstOrDefault(sample => sample.Name == name) ?? All.FirstOrDefault(sample => sample.Popup.Name == name);

    /// <summary>
    /// Opens a popup with its own sample content, through the popup queue if the game uses the queue for the popup's layer.
    /// </summary>
    public static async Task DebugOpen(Type popup)
    {
        var (ui, layer) = (GameManager.Instance.UI, LayerOf(popup));
        (await (PopupsPromisesList.Serves(layer) ? ui.Queue.Force(popup, layer) : ui.GetPopupAsync(layer, popup))).DebugOpen();
    }

    /// <summary>Closes the topmost of the popups that came through the queue. Call it every frame.</summary>
    /// <returns>True when no popup from the queue is open, and none waits.</returns>
    public static bool MakeRoom()
    {
        var ui = GameManager.Instance.UI;
        (ui.GetTopOpenedPopup(Layers.Treasure) ?? ui.GetTopOpenedPopup(Layers.Ui))?.SimpleClose();
        return ui.Queue is { CurrentPromise: null, IsEmpty: true };
    }

    /// <summary>The sample's popup if it is open. If there are several, the one that opened last.</summary>
    public Popup? FindShown() => Enum.GetValues<Layers>()[..^1]
        .SelectMany(layer => GameManager.Instance.UI[layer].OpenPopups).LastOrDefault(popup => popup.GetType() == Popup);

    private static Layers LayerOf(Type popup) => popup.Name switch
    {
        "HudPanel" => Layers.Hud,
        "FlyingTextPopup" => Layers.Overlay,
        "MovieIntroPopup" or "MultiDialoguePopup" or "SpeechPopup" => Layers.Tutorial,
        var name when name.StartsWith("Tutor", StringComparison.Ordinal) => Layers.Tutorial,
        "ActivateEditBuildingPopup" or "BuildingsIndicatorPopup" or "CatReaction" or "ExpansionPopup" => Layers.World,
        "BuildingActionButtonsPopup" or "ThBriefingPopup" or "ThEventPopup" or "ThSelectTeamPopup" => Layers.Ui,
        "BuyPremiumPopup" or "DungeonExitPopup" or "DungeonInfoPopup" or "RequiredEnergyPopup" or ['T', 'h', ..] => Layers.Treasure,
        _ => popup.IsSubclassOf(typeof(GamePopup)) ? Layers.World : Layers.Ui,
    };

    private static List<PopupSample> FindAll()
    {
        var written = (
            from type in typeof(PopupSample).Assembly.GetTypes()
            from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
            let mark = method.GetCustomAttribute<SampleAttribute>()
            where mark is not null
            let name = method.Name == DefaultName ? mark.Popup.Name : $"{mark.Popup.Name}.{method.Name}"
            select new PopupSample(name, mark.Popup, method.CreateDelegate<Func<Task>>(), mark.NeedsOwnTown, mark.Days)).ToList();
        var own = PopupClasses
            .Where(popup => popup.GetMethod(nameof(Game.UI.Popup.DebugOpen))!.DeclaringType == popup)
            .Where(popup => !written.Exists(sample => sample.Name == popup.Name))
            .Select(popup => new PopupSample(popup.Name, popup, () => DebugOpen(popup)));
        return [.. written.Concat(own).OrderBy(sample => sample.Name, StringComparer.Ordinal)];
    }
}
