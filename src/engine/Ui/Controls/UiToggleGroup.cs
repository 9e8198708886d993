namespace Moxa.Engine.Ui;

/// <summary>A group of tabs, of which one is on at a time.</summary>
public class UiToggleGroup : UiComponent
{
    private readonly List<UiSelectable> _toggles = [];

    /// <summary>Whether a click on the group's only tab can also switch it off.</summary>
    [SceneField] public bool AllowSwitchOff { get; set; }

    /// <summary>
    /// The tabs in the order of their indexes. Inactive ones are included, because a screen chooses its page before it opens.
    /// </summary>
    public IReadOnlyList<UiSelectable> Toggles
    {
        get
        {
            foreach (var below in Object.AllInChildren<UiSelectable>(inactive: true))
                if (below.ToggleGroup == this) RegisterToggle(below);
            return _toggles;
        }
    }

    public void RegisterToggle(UiSelectable selectable)
    {
        if (_toggles.Contains(selectable)) return;
        var place = selectable.ToggleIndex < 0 ? -1 : _toggles.FindIndex(other => other.ToggleIndex > selectable.ToggleIndex);
        _toggles.Insert(place < 0 ? _toggles.Count : place, selectable);
    }

    public void UnregisterToggle(UiSelectable selectable) => _toggles.Remove(selectable);

    /// <summary>Changes the tabs as a click on this one would, but raises no click.</summary>
    public void NotifyToggle(UiSelectable selectable)
    {
        if (AllowSwitchOff && Toggles is [var only]) only.SetState(only.IsOn ? SelectableState.Normal : SelectableState.Toggled);
        else SwitchTo(selectable);
    }

    public void NotifyToggle(int index)
    {
        if (Toggles.ElementAtOrDefault(index) is { } toggle) NotifyToggle(toggle);
    }

    public void SetToggleVisibility(int index, bool visible) => Toggles.ElementAtOrDefault(index)?.Object.SetActive(visible);

    public void ValidateToggleIsInGroup(UiSelectable? selectable)
    {
        if (selectable is null || !Toggles.Contains(selectable))
            throw new ArgumentException($"UiSelectable {selectable?.Object.Name} is not part of UiToggleGroup {Object.Name}");
    }

    internal void SwitchTo(UiSelectable chosen)
    {
        foreach (var toggle in Toggles) toggle.SetState(toggle == chosen ? SelectableState.Toggled : SelectableState.Normal);
    }
}
