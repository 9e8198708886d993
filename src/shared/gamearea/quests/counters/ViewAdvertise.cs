/*
 * Adds one to Value for each AdsReward message after activation, whatever it contains.
 */
using Game.Protobuf;
using Shared.Ads;

namespace Shared.GameArea.Quests.Counters;

[ProtoContract(330)]
[ProtoInclude(114)]
public sealed class ViewAdvertise : QuestCounter
{
    public override void Activate() => Listen<AdsReward>(_ => Value++);
}
