using Game.Managers;
using Moxa.Engine;
using Shared.Game.Commands;
using Shared.Platform.Messages;
using Shared.Requirements;

namespace Game.UI.Common;

/// <summary>Hides its object until a requirement of the design data is met for the first time. Then the object stays visible.</summary>
public sealed class RequirementLock : Component, ITypedMessageListener<Command>
{
    [SceneField] private string _requirementName = "";

    private Requirement? _pending;
    private IDisposable? _listening;

    /// <summary>The name of the requirement. When the requirement is met, a mark with the same name is saved.</summary>
    public string RequirementName => $"Unlock_{_requirementName}";

    void ITypedMessageListener<Command>.HandleMessage(Command message) => Evaluate();

    protected override void OnStarted()
    {
        var town = GameManager.GameArea;
        _pending = town.Config.GetRequirement(RequirementName);
        if (_pending is null) return;
        _listening = Listen(() => town.Dispatcher.AddListener(this), () => town.Dispatcher.RemoveListener(this));
        Evaluate();
    }

    // Sets the mark here because this sends a command, and no command may be sent from the handler of another one.
    protected override void OnFrame(float seconds)
    {
        if (_pending is not null)
        {
            Object.SetActive(false);
            return;
        }
        if (!GameManager.Instance.IsMarked(RequirementName)) GameManager.Instance.Mark(RequirementName);
        Destroy();
    }

    private void Evaluate()
    {
        if (_pending is not null && (GameManager.Instance.IsMarked(RequirementName) || GameManager.GameArea.CheckRequirements([_pending])))
        {
            _pending = null;
            _listening?.Dispose();
        }
        Object.SetActive(_pending is null);
    }
}
