/*
 * Carries a name and an array of whole-number times as serialized data.
 */
using Game.Protobuf;
using Shared.Models;

namespace Shared.GameArea.RateUs;

[ProtoContract(267)]
public class RateData : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public int[] TimeInMin { get; private set; }
}
