/*
 * Tunes how often and how long CatBehaviour lets a cat do one action.
 */
using Game.Protobuf;
using Shared.Models;

namespace Shared.GameArea.Cats;

[ProtoContract(108)]
public class CatActionData : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public CatAction Action { get; set; }
    /// <summary>
    /// Breaks ties by weighted chance when several actions share the lowest current weight.
    /// </summary>
    [ProtoMember(3)] public int Weight { get; set; }
    /// <summary>
    /// Milliseconds per point, so a higher number is slower: 200 takes 12 seconds from weight 40 to
    /// 100.
    /// </summary>
    [ProtoMember(4)] public int IncreaseWeightSpeedMs { get; set; }
    [ProtoMember(5)] public int DecreaseWeightSpeedMs { get; set; }
}
