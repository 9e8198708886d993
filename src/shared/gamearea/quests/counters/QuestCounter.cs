using Game.Protobuf;
using Shared.GameArea.Items;
using Shared.Platform.Messages;
using Shared.Utilities;

namespace Shared.GameArea.Quests.Counters;

/// <summary>Measures the progress of a quest. Most counters listen to messages while their quest is active.</summary>
/// <remarks>The design data contains one counter for each quest; the quest itself works with a copy.</remarks>
[ProtoContract(69)]
public class QuestCounter
{
    public const string ReplacementTarget = "target";
    public const string ReplacementModel = "id_model";
    public const string ReplacementValue = "value";

    private Quest? _quest;
    private Action? _stopListening;

    [ProtoMember(1)] public long Target { get; protected set; }

    public Quest Quest => _quest ?? throw new InvalidOperationException($"{GetType().Name} counts for no quest.");
    public GameAreaState GameArea => Quest.GameArea;

    public long Value
    {
        get => Quest.Value;
        protected set => Quest.SetValue(value);
    }

    /// <summary>Whether the player can make any progress in this town. If not, the quest isn't generated.</summary>
    public virtual bool IsPossible => true;

    public virtual void Initialize(Quest quest) => _quest = quest;

    /// <summary>Called when all quests of the town exist.</summary>
    public virtual void LoadCompleted()
    {
    }

    public virtual void Destroy()
    {
        Deactivate();
        _quest = null;
    }

    /// <summary>
    /// Called when the quest is reset. Counters that adapt their target to the town have to do so again when the quest next begins.
    /// </summary>
    public virtual void Reset()
    {
    }

    /// <summary>Called when the quest begins, and for an active quest after loading.</summary>
    public virtual void Activate()
    {
    }

    /// <summary>Called after each update of the town, for counters that can't listen to a message.</summary>
    public virtual void Update()
    {
    }

    public virtual void Deactivate()
    {
        _stopListening?.Invoke();
        _stopListening = null;
    }

    /// <summary>Sets the counter's members from a table of parameters.</summary>
    public virtual void Setup(IReadOnlyDictionary<ParamType, object> parameters)
    {
    }

    public virtual QuestCounter Clone() => (QuestCounter)MemberwiseClone();

    /// <summary>Adds the values for the placeholders in the quest's description.</summary>
    protected virtual void AddReplacement(Dictionary<string, object?> replacements)
    {
    }

    public IReadOnlyDictionary<string, object?> GetParamDescription()
    {
        var replacements = new Dictionary<string, object?> { [ReplacementTarget] = Target };
        AddReplacement(replacements);
        return replacements;
    }

    protected static T? GetData<T>(ParamType type, IReadOnlyDictionary<ParamType, object> parameters) =>
        parameters.TryGetValue(type, out var value) && value is T data ? data : default;

    /// <summary>Listens to a type of message until the counter is deactivated.</summary>
    protected void Listen<TMessage>(Action<TMessage> handler) => _stopListening += GameArea.Dispatcher.Listen(handler);

    /// <summary>Raises the target in a richer town. Starts from the target in the design data, so that it isn't raised twice.</summary>
    protected void ScaleTarget(Item item)
    {
        var multiplier = GameArea.GetEconomicMultiplier(item, Quest.RewardType);
        Target = MathExtension.MultiplyAndRound(Quest.Data.Counter!.Target, (double)multiplier, 1000);
    }

    public enum ParamType
    {
        Unknown = 0,
        Model = 1,
        ItemCategory = 2,
        Value = 3,
    }
}
