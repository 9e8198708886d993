/*
 * Setup stores a building kind and a level, which decide how Activate counts BuildingState.Finish
 * messages. Without a Model, each message adds one and Level is ignored. With a Model, only
 * buildings that pass IsSuitable count.
 */
using System.Globalization;
using Game.Protobuf;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;

namespace Shared.GameArea.Quests.Counters;

/// <summary>
/// Counts finished constructions and upgrades: all of them, those of one kind of building, or only those that reach a level.
/// </summary>
[ProtoContract(328)]
[ProtoInclude(105)]
public sealed class UpgradeBuilding : QuestCounter
{
    [ProtoMember(1)] public BuildingItem? Model { get; private set; }
    [ProtoMember(2)] public int Level { get; private set; }

    /// <summary>
    /// False if the town has no building of this kind, if the first one found has no next upgrade,
    /// or if that upgrade's requirements aren't met.
    /// </summary>
    public override bool IsPossible =>
        GameArea.Buildings.FirstOrDefault(building => building.Item == Model)?.State.NextUpgrade is { } next
        && GameArea.CheckRequirements(next.Requirements);

    public override void Activate()
    {
        Listen<BuildingState.Finish>(work =>
        {
            if (Model is null || IsSuitable(work.Building)) Value++;
        });
        // A building that already has the level completes the counter at once. Level 0 is left
        // out, because any finished building of the kind would pass.
        if (Model is not null && Level != 0
            && GameArea.Buildings.Any(building => !building.State.IsUnderConstruction && IsSuitable(building)))
            Value = Target;
    }

    public override void Setup(IReadOnlyDictionary<ParamType, object> parameters) =>
        (Model, Level) = (GetData<BuildingItem>(ParamType.Model, parameters), GetData<int>(ParamType.Value, parameters));

    protected override void AddReplacement(Dictionary<string, object?> replacements)
    {
        replacements[ReplacementModel] = Model?.TitleID;
        replacements[ReplacementValue] = Level.ToString(CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// With Level 3, a building at level 2 fails and one at level 3 or 4 passes.
    /// </summary>
    private bool IsSuitable(Building building) => building.Item == Model && building.State.Level >= Level;
}
