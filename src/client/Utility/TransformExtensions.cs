using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace Game.Utility;

public static class TransformExtensions
{
    private static readonly ShaderProperty _alpha = new("_Alpha");

    extension(Transform transform)
    {
        /// <summary>Destroys the children, the last first.</summary>
        /// <param name="immediate">Whether to destroy the children now, and not when the frame ends.</param>
        /// <param name="saveFirst">How many children to keep, counted from the first.</param>
        public void DestroyAllChildren(bool immediate = false, int saveFirst = 0)
        {
            for (var i = transform.Children.Count - 1; i >= saveFirst; i--) transform.Children[i].Object.Destroy(immediate);
        }

        /// <summary>Puts the object and all below it on a layer.</summary>
        public void ChangeLayersRecursively(int layer)
        {
            transform.Object.Layer = layer;
            foreach (var child in transform.Children) child.ChangeLayersRecursively(layer);
        }

        /// <summary>Sets the alpha of the object and all below it, as far as their shaders support it.</summary>
        public void SetMaterialsTransparency(float value)
        {
            transform.Object.Get<Renderer>()?.Material.Set(_alpha, value);
            foreach (var child in transform.Children) child.SetMaterialsTransparency(value);
        }

        /// <summary>The first object with this name, or path, at any depth.</summary>
        public Transform? FindChildRecursively(string name)
        {
            if (transform.Find(name) is { } own) return own;
            foreach (var child in transform.Children) if (child.FindChildRecursively(name) is { } found) return found;
            return null;
        }

        /// <summary>Calls a function with a component of each child, until it returns false.</summary>
        public void ForEachChildComponent<T>(Func<T, bool> action, bool onlyActive = false) where T : class
        {
            foreach (var child in transform.Children)
                if ((child.Object.ActiveSelf || !onlyActive) && child.Object.Get<T>() is { } component && !action(component)) return;
        }

        /// <summary>The centre of a rectangle in pixels, or the centre of the screen for any other transform.</summary>
        public Vector2 GetCenterOfRectTransformInScreenSpace() => transform is RectTransform rect
            ? rect.World.Canvases.ToPixels(rect.ToWorld(new(rect.Rect.Center, 0)))
            : Vector2.Truncate(transform.World.Screen.Size / 2);
    }

    /// <summary>Whether the item is below the parent in the hierarchy, at any depth.</summary>
    public static bool IsChildOf(this SceneObject? item, SceneObject? parent)
    {
        for (var above = item?.Parent; above is not null; above = above.Parent) if (above == parent) return true;
        return false;
    }

    /// <summary>The centre of the rectangle on its canvas. Only correct if nothing above it is rotated or scaled.</summary>
    public static Vector2 GetAbsolutePosition(this RectTransform panel)
    {
        var position = panel.Rect.Center;
        for (Transform? above = panel; above is not null; above = above.Parent) position += above.LocalPosition.AsVector2();
        return position;
    }

    /// <summary>Moves the panel horizontally to the other side of its anchor.</summary>
    public static Tween SwapMovingX(this RectTransform panel, float time) =>
        panel.World.Tweens.To(() => panel.Position.X, panel.SetX, panel.Mirrored(new(-1, 1)).X, time).On(panel);

    /// <summary>Moves the panel vertically to the other side of its anchor.</summary>
    public static Tween SwapMovingY(this RectTransform panel, float time) =>
        panel.World.Tweens.To(() => panel.Position.Y, panel.SetY, panel.Mirrored(new(1, -1)).Y, time).On(panel);

    /// <summary>The panel's world position if it stood on the other side of its anchor.</summary>
    private static Vector3 Mirrored(this RectTransform panel, Vector2 sides)
    {
        var here = panel.AnchoredPosition;
        panel.AnchoredPosition = here * sides;
        var there = panel.Position;
        panel.AnchoredPosition = here;
        return there;
    }
}
