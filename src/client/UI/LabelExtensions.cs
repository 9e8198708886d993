using Game.Utility;
using Moxa.Engine.Ui;
using Shared.Assets;

namespace Game.UI;

public static class LabelExtensions
{
    /// <summary>Gives the label the text of a key. A text without a key leaves it as it is.</summary>
    public static void Say(this Label label, TextId text)
    {
        if (!text.HasValue) return;
        if (label.World.Loader.Translate is { } translate) translate(label, text.Key!);
        else label.Text = text.Key!;
    }
}
