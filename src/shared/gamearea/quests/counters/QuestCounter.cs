using Game.Protobuf;
using Shared.GameArea.Items;
using Shared.Platform.Messages;
using Shared.Utilities;

namespace Shared.GameArea.Quests.Counters;

/// <summary>Measures how far a quest is done. Most kinds listen to what happens while their quest is active.</summary>
/// <remarks>The design data holds one as the pattern for each quest; every quest works on a copy.</remarks>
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

    /// <summary>Whether there is anything left in the town to count: the others are not asked for.</summary>
    public virtual bool IsPossible => true;

    public virtual void Initialize(Quest quest) => _quest = quest;

    /// <summary>All quests of the town exist.</summary>
    public virtual void LoadCompleted()
    {
    }

    public virtual void Destroy()
    {
        Deactivate();
        _quest = null;
    }

    /// <summary>The quest will begin anew, perhaps in a richer town.</summary>
    public virtual void Reset()
    {
    }

    /// <summary>The quest begins, or goes on after it was read.</summary>
    public virtual void Activate()
    {
    }

    /// <summary>The town is up to date again. For what can't be heard of.</summary>
    public virtual void Update()
    {
    }

    public virtual void Deactivate()
    {
        _stopListening?.Invoke();
        _stopListening = null;
    }

    /// <summary>Takes what is to be counted from a table.</summary>
    public virtual void Setup(IReadOnlyDictionary<ParamType, object> parameters)
    {
    }

    public virtual QuestCounter Clone() => (QuestCounter)MemberwiseClone();

    /// <summary>Adds what the quest's description mentions.</summary>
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

    /// <summary>Until the quest is done or given up.</summary>
    protected void Listen<TMessage>(Action<TMessage> handler) => _stopListening += GameArea.Dispatcher.Listen(handler);

    /// <summary>Asks more of a richer town. It starts from the pattern, so that nothing is scaled twice.</summary>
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
