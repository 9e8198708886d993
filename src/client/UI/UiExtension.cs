using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Util;

namespace Game.UI;

/// <summary>A view that shows one item of a list.</summary>
public interface IContentSetup<in T>
{
    void Setup(T content);
}

/// <summary>A view that names its object after its place in a list, usually "prefix_index", so that scripts find it.</summary>
public interface IIndexSetup
{
    void SetupName(string prefix, int index);
}

/// <summary>Fills lists. Cells are copies of a template; those that aren't needed are switched off and kept for the next time.</summary>
public static class UiExtension
{
    /// <summary>Shows this many children of the content, named "Template_0", "Template_1"..., and lets the callback fill each.</summary>
    public static void SetupItems(this Transform content, int count, SceneObject template, Action<SceneObject, int>? setup = null)
    {
        // A template may stand among its copies: it must keep its name and stay as it is.
        var cells = content.Children.Select(child => child.Object).Where(child => child != template).ToList();
        Fill(content, cells, count, template, (cell, index) =>
        {
            cell.Name = $"{template.Name}_{index}";
            cell.SetActive(true);
            setup?.Invoke(cell, index);
        });
    }

    /// <summary>Shows a child of the content for each item. If the callback fails, that is logged, and the next child is filled.</summary>
    public static void SetupItems<T>(this Transform content, IReadOnlyList<T> items, SceneObject template, Action<SceneObject, T>? setup) =>
        content.SetupItems(items.Count, template, (cell, index) => setup.TryInvoke(cell, items[index]));

    /// <summary>Shows a view for each item; other children of the content stay as they are.</summary>
    /// <returns>The views, in the order of the items.</returns>
    public static List<TView> SetupItems<T, TView>(this Transform content, IReadOnlyList<T> items, TView template)
        where TView : Component, IContentSetup<T>
    {
        var cells =
            content.Children.Select(child => child.Object).Where(child => child != template.Object && child.Get<TView>() is not null);
        var views = new List<TView>(items.Count);
        Fill(content, [.. cells], items.Count, template.Object, (cell, index) =>
        {
            var view = cell.Get<TView>()!;
            if (view is not IIndexSetup) cell.Name = $"{template.Object.Name}_{index}";
            cell.SetActive(true);
            view.Setup(items[index]);
            (view as IIndexSetup)?.SetupName(template.Object.Name, index);
            views.Add(view);
        });
        return views;
    }

    /// <summary>Computes the layout at once, for code that has to measure a list or a text that it has just filled.</summary>
    public static void UpdateLayout(this Transform? transform)
    {
        // A row or column sets the sizes of its children, so the layout begins at the outermost one.
        while (transform?.Parent?.Object.Get<LayoutGroup>() is not null) transform = transform.Parent;
        if (transform is RectTransform rect) Layout.Rebuild(rect);
    }

    /// <summary>
    /// Particles are normally drawn in the scene, behind all screens, even if they belong to a popup. This lets the popup draw them, at
    /// their place among its children.
    /// </summary>
    public static void ValidateParticlesSortingOrder(this Transform transform)
    {
        if (transform is not RectTransform) return;
        foreach (var effect in transform.Object.AllInChildren<Particles>(inactive: true))
            if (effect.Object.Get<UiParticles>() is null) effect.Object.Add(new UiParticles { Sprite = effect.Picture });
    }

    private static void Fill(Transform content, List<SceneObject> cells, int count, SceneObject template, Action<SceneObject, int> show)
    {
        for (var i = 0; i < count; i++) show(i < cells.Count ? cells[i] : template.Copy(content.Object), i);
        foreach (var spare in cells.Skip(count)) spare.SetActive(false);
    }
}

public static class UIObjectExtension
{
    /// <summary>Sets the alpha of those objects that have a <see cref="CanvasGroup"/>.</summary>
    public static void SetAlpha(float alpha, params ReadOnlySpan<SceneObject?> objects)
    {
        foreach (var faded in objects) faded?.Get<CanvasGroup>()?.Alpha = alpha;
    }
}
