using Moxa.Engine.Ui;

namespace Game.UI.Common;

/// <summary>Tells a callback whenever the switch on its object changes.</summary>
public sealed class UISwitchButton : UiComponent
{
    private Action<bool>? _callback;

    private Toggle Toggle => field ??= Object.Get<Toggle>()!;

    /// <summary>Sets the switch, and then replaces the callback: the old callback is told of the change, the new one isn't.</summary>
    public void Setup(Action<bool>? callback, bool isOn)
    {
        Toggle.IsOn = isOn;
        _callback = callback;
    }

    public void Switch() => Toggle.IsOn = !Toggle.IsOn;

    protected override void OnCreated() => Listen(() => Toggle.Changed += Tell, () => Toggle.Changed -= Tell);

    private void Tell(bool isOn) => _callback?.Invoke(isOn);
}
