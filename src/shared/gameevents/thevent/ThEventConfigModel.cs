using Game.Protobuf;
using Shared.Models;
using Shared.Requirements;

namespace Shared.GameEvents.ThEvent;

/// <summary>All events, in the order in which they are to come.</summary>
[ProtoContract(363)]
public class ThEventConfigModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public Requirement UnlockRequirement { get; private set; }
    [ProtoMember(3)] public ThEventModel[] _eventModels { get; private set; }

    /// <summary>The first event that isn't over yet, except for <paramref name="exclude"/>.</summary>
    public ThEventModel? GetNextEvent(DateTime time, ThEventModel? exclude) =>
        _eventModels?.FirstOrDefault(model => model != exclude && model.FinishTime > time);
}
