using System.Numerics;
using ClientTests;
using Game.Gameboard;
using Game.GameCamera;
using Game.Sound;
using Game.TreasureHunting;
using Game.UI;
using Game.UI.Settings;
using Game.UI.TreasureHunting;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Input;
using Moxa.Engine.Sound;
using Moxa.Engine.Ui;

namespace PlaythroughTests;

/// <summary>
/// Checks whether the game reacts to a click: with a popup, a text, a picture, a sound or a movement. The usual click sound and the pressed
/// look of a control don't count, and neither does what changes all the time.
/// </summary>
internal sealed class Eye(TestTown town)
{
    /// <summary>How long the game may take to react, and the time between two looks at the screen, both in seconds.</summary>
    private const float Patience = 1, Blink = 0.07f;

    private readonly HashSet<Component> _restless = [];
    private Dictionary<Component, object> _before = [], _now = [];

    private World World => town.World;

    /// <summary>The control or object that gets a click now.</summary>
    public SceneObject? Target => PointerEvents.FindHandler<IPointerClick>(World.Pointers.Top.Object);

    /// <summary>
    /// Points at a pixel, lets the game settle, and notes what still changes by itself: that doesn't count as a reaction.
    /// </summary>
    /// <returns>What has to react to a click there, if anything.</returns>
    public SceneObject? Fix(Vector2 pixel)
    {
        town.Hand.Pointer = pixel;
        // Run several frames, because a dialog that is about to open needs some.
        for (var time = 0f; time < 2 * Patience; time += Patience / 4) town.Pass(Patience / 4);
        _restless.Clear();
        Look();
        for (var glance = 0; glance < 2; glance++)
        {
            (_before, _now) = (_now, _before);
            town.Pass(Patience / 2);
            Look();
            _restless.UnionWith(FindChanges());
        }
        (_before, _now) = (_now, _before);
        return Target is { } target && !MayStaySilent(target) ? target : null;
    }

    /// <summary>Watches for a second at most whether the game reacts to a click on the target.</summary>
    public bool SeesAnswer(SceneObject target)
    {
        for (var time = 0f; time < Patience; time += Blink)
        {
            Look();
            if (FindChanges().Any(part => part.Object != target && !part.Object.IsChildOf(target))) return true;
            town.Pass(Blink);
        }
        // The control isn't pressed any more. If it still looks different, like a toggle, that counts as a reaction.
        Look();
        return FindChanges().Any();
    }

    private bool MayStaySilent(SceneObject target) =>
        // Disabled controls needn't react, and neither does the area around a dialog or a speech.
        target.Get<Selectable>() is { IsInteractable: false } || target.Name == "Overlay"
        // A second click changes nothing here: the open tab, the given stars, the copied number, the selected building, the team's tile.
        || target.Get<Selectable>() is { State: ControlState.On }
        // A text field only moves its caret, which blinks by itself.
        || target.Get<InputField>() is not null
        || target.InParents<RateUsPopup>() is not null && target.Name.StartsWith("Star", StringComparison.Ordinal)
        || target.InParents<LoadingScreen>() is not null && target.Name == "Info"
        || target.Get<BuildingObject>() is { } building && building == town.View.SelectedBuilding
        || target.Get<Tile>() is { } tile && tile.Index == town.Board.Group.Index
        // A click in the town moves the building that is being placed, which may be there already.
        || town.View.EditableBuilding is not null && !UIManager.IsUiObject(target)
        // The splash takes clicks only when it says so.
        || target.InParents<DungeonInfoPopup>() is not null;

    private IEnumerable<Component> FindChanges() =>
        _before.Keys.Union(_now.Keys).Where(part =>
            !_restless.Contains(part) && !Equals(_before.GetValueOrDefault(part), _now.GetValueOrDefault(part)));

    private void Look()
    {
        _now.Clear();
        // Bubbles move with the town. They count when they open or close.
        var hanging = town.Game.UI.GetCanvas(UIManager.Layers.World);
        foreach (var canvas in World.Active<Canvas>()) if (canvas != hanging) LookAt(canvas.Rect);
        foreach (var popup in World.Active<Popup>()) _now[popup] = popup.State;
        foreach (var building in World.Active<BuildingObject>()) _now[building] = (building.Transform.Position, building.Transform.Rotation);
        if (town.Board.IsGameStarted) _now[town.Board.Group] = town.Board.Group.Index;
        if (CameraManager.MainCamera is { } camera) _now[camera] = (Vector3.Round(camera.Transform.Position * 100), camera.FieldOfView);
        var click = SoundGeneralHolder.Instance!.DefaultOnButtonClick.First().Clips;
        foreach (var source in World.Active<AudioSource>())
            if (source is { IsPlaying: true, Clip: { } clip } && !click.Contains(clip)) _now[source] = clip;
    }

    private void LookAt(RectTransform node)
    {
        // Badges hop by themselves.
        if (node.Object.Get<Hopping>() is not null) return;
        foreach (var part in node.Object.Components)
            if (part.IsRunning && LookOf(part) is { } look) _now[part] = (look, Corner(node.Rect.Min), Corner(node.Rect.Max));
        foreach (var child in node.Children) if (child is RectTransform rect && child.Object.Active) LookAt(rect);

        Vector3 Corner(Vector2 corner) => Vector3.Round(node.ToWorld(new(corner, 0)));
    }

    private static object? LookOf(Component part) => part switch
    {
        Label label => (label.Text, label.Color),
        Image image => (image.Sprite, image.Color, image.Fill),
        _ => null,
    };
}
