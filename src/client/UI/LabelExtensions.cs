using Game.Utility;
using Moxa.Engine.Ui;
using Shared.Assets;

namespace Game.UI;

public static class LabelExtensions
{
    /// <summary>Shows the text with this id on the label. If the id has no key, the label stays as it is.</summary>
    public static void Say(this Label label, TextId text)
    {
        if (!text.HasValue) return;
        if (label.World.Loader.Translate is { } translate) translate(label, text.Key!);
        else label.Text = text.Key!;
    }
}
