using Moxa.Engine.Drawing;

namespace Game.Assets;

/// <summary>How a panel of a collection looks while its reward is locked, can be taken (normal), and has been taken (active).</summary>
public sealed record PanelsSettings
{
    public enum State { Lock, Normal, Active }

    public sealed record Visual
    {
        public Color HeaderColor { get; init; } = Color.Black;
        public Sprite? BackgroundSprite { get; init; }
        public string HeaderTextId { get; init; } = "";
    }

    public sealed record VisualSetting
    {
        public string Name { get; init; } = "";
        public Visual Active { get; init; } = new();
        public Visual Lock { get; init; } = new();
        public Visual Normal { get; init; } = new();
    }

    public IReadOnlyList<VisualSetting> Settings { get; init; } = [];

    public Visual? GetPanelSettings(string name, State state) =>
        Settings.FirstOrDefault(panel => panel.Name == name) is not { } found ? null : state switch
        {
            State.Lock => found.Lock,
            State.Active => found.Active,
            _ => found.Normal,
        };
}
