using System.Numerics;
using Moxa.Engine.Ui;
using Util;

namespace Moxa.Engine.Loading;

/// <summary>
/// The layout attributes of a <see cref="RectTransform"/>. They are applied in the order of <see cref="All"/>, not in that of the file.
/// An object that is anchored or stretched takes no part in the layout of its row, column or grid.
/// </summary>
internal static class RectAttributes
{
    private static readonly Dictionary<string, Vector2> _anchors = new()
    {
        ["top-left"] = new(0, 1),
        ["top"] = new(0.5f, 1),
        ["top-right"] = new(1, 1),
        ["left"] = new(0, 0.5f),
        ["center"] = new(0.5f, 0.5f),
        ["right"] = new(1, 0.5f),
        ["bottom-left"] = new(0, 0),
        ["bottom"] = new(0.5f, 0),
        ["bottom-right"] = new(1, 0),
    };

    public static readonly (string Name, Action<RectTransform, string> Apply)[] All =
    [
        // Sets the anchors and the pivot: after anchor="top-right", pos="-28 -24" counts from that corner
        // of the parent to the same corner of the object.
        ("anchor", (rect, text) =>
        {
            if (!_anchors.TryGetValue(text, out var corner))
                throw new FormatException($"There is no anchor '{text}'.{Spelling.DidYouMean(text, _anchors.Keys)}");
            rect.AnchorMin = rect.AnchorMax = rect.Pivot = corner;
            rect.IgnoreLayout = true;
        }),
        ("pivot", (rect, text) => rect.Pivot = ValueReader.ReadPair(text)),
        // The distances from the parent's edges: one number, vertical and horizontal, or top, right, bottom and left.
        ("stretch", (rect, text) =>
        {
            var edges = ValueReader.ReadEdges(text);
            rect.WidthMode = rect.HeightMode = SizeMode.Fixed;
            rect.IgnoreLayout = true;
            rect.Stretch(edges.Left, edges.Bottom, edges.Right, edges.Top);
        }),
        ("size", (rect, text) =>
        {
            rect.WidthMode = rect.HeightMode = SizeMode.Fixed;
            rect.SetSize(ValueReader.ReadPair(text));
        }),
        ("width", (rect, text) => { if ((rect.WidthMode = Mode(text)) == SizeMode.Fixed) rect.SetSize(new(ValueReader.Number(text), rect.Size.Y)); }),
        ("height", (rect, text) => { if ((rect.HeightMode = Mode(text)) == SizeMode.Fixed) rect.SetSize(new(rect.Size.X, ValueReader.Number(text))); }),
        ("pos", (rect, text) => rect.AnchoredPosition = ValueReader.ReadPair(text)),
    ];

    /// <summary>The attributes that set the size.</summary>
    public static IEnumerable<string> Sizes { get; } = ["stretch", "size", "width", "height"];

    private static SizeMode Mode(string text) => text switch { "fit" => SizeMode.Fit, "fill" => SizeMode.Fill, _ => SizeMode.Fixed };
}
