using System.Numerics;

namespace Moxa.Engine.Ui;

/// <summary>A component that knows how large it would like to be.</summary>
public interface IContent
{
    /// <summary>The size that the component needs if it may be at most this wide.</summary>
    Vector2 Measure(float width);
}

/// <summary>Computes the sizes of objects from their content, and their positions in rows, columns and grids.</summary>
public static class Layout
{
    /// <summary>Updates the layout of an object and all below it at once, instead of before the next frame is drawn.</summary>
    public static void Rebuild(RectTransform root)
    {
        if (root.Parent?.Object.Get<LayoutGroup>() is null) Resize(root, (root.Parent as RectTransform)?.Size ?? root.Size);
        Arrange(root);
    }

    internal static void Arrange(RectTransform node)
    {
        var group = node.Object.Get<LayoutGroup>();
        if (group is { IsRunning: true }) group.Arrange();
        for (var i = 0; i < node.Children.Count; i++)
        {
            if (node.Children[i] is not RectTransform child || !child.Object.Active) continue;
            if (group is null || child.IgnoreLayout) Resize(child, node.Size);
            Arrange(child);
        }
    }

    /// <summary>
    /// Returns the size that an object asks for: its own size where that is fixed, and otherwise the size of its content. The content may
    /// be at most as wide as the given room.
    /// </summary>
    internal static Vector2 Measure(RectTransform node, Vector2 room)
    {
        var size = node.Size;
        if (node.WidthMode == SizeMode.Fixed && node.HeightMode == SizeMode.Fixed) return size;
        var content = (IContent?)node.Object.Get<LayoutGroup>() ?? node.Object.Get<IContent>();
        // An object without content asks for no room.
        var wanted = content?.Measure(node.WidthMode == SizeMode.Fixed ? size.X : room.X) ?? Vector2.Zero;
        return new(node.WidthMode == SizeMode.Fixed ? size.X : Math.Min(wanted.X, room.X),
            node.HeightMode == SizeMode.Fixed ? size.Y : wanted.Y);
    }

    private static void Resize(RectTransform node, Vector2 room)
    {
        var limit = node.Object.Get<Unbounded>() is null ? room : room with { X = 1e6f };
        var size = node.FitsContent ? Measure(node, limit) : node.Size;
        if (node.WidthMode == SizeMode.Fill) size.X = room.X;
        if (node.HeightMode == SizeMode.Fill) size.Y = room.Y;
        node.SetSize(size);
    }
}
