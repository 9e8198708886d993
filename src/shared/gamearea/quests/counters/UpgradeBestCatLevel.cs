using Game.Protobuf;
using Shared.GameArea.Cats;
using Shared.Utilities;

namespace Shared.GameArea.Quests.Counters;

/// <summary>Waits until the cat with the highest level gains another one. The cat is chosen when the quest begins.</summary>
[ProtoContract(334)]
[ProtoInclude(110)]
public sealed class UpgradeBestCatLevel : QuestCounter
{
    [ProtoMember(1)] public CatData? Model { get; private set; }

    public override bool IsPossible => (Model is null ? FindBestCat() : GameArea.GetCat(Model)) is { Level.IsNextLevelOpen: true };

    public override void Reset() => Model = null;

    public override void Activate()
    {
        Update();
        Listen<Level.Upgrade>(growth =>
        {
            if (Model is null || growth.Cat.Data == Model) Value = Target;
        });
    }

    /// <summary>
    /// Chooses the cat as soon as there is one that can still gain a level. <see cref="Activate"/> alone would only choose it after the
    /// next loading.
    /// </summary>
    public override void Update() => Model ??= FindBestCat()?.Data;

    public override void Setup(IReadOnlyDictionary<ParamType, object> parameters) => Model = GetData<CatData>(ParamType.Model, parameters);

    protected override void AddReplacement(Dictionary<string, object?> replacements) => replacements[ReplacementModel] = Model?.TitleID;

    private Cat? FindBestCat() => GameArea.Cats.Where(cat => !cat.Level.IsMaxLevelReached).MaxByOrDefault(cat => cat.Level.Value);
}
