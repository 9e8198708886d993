/*
 * Holds the rates for prices in premium currency as plain data; apart from Name, other classes can
 * read the values but not set them.
 */
using Game.Protobuf;
using Shared.Models;

namespace Shared.GameArea;

[ProtoContract(311)]
public class PremiumExchangeModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public int PerFoodPerHour { get; private set; }
    [ProtoMember(3)] public int PerMaterialsPerHour { get; private set; }
    [ProtoMember(4)] public int PerEnergyPerHour { get; private set; }
    [ProtoMember(5)] public int PerToken { get; private set; }
    [ProtoMember(6)] public int PerThing { get; private set; }
    [ProtoMember(7)] public int PerCoinsPerHour { get; private set; }
    /// <summary>
    /// TimerSpeedUp multiplies this by the hours that an active timer has left: with 20 here, 90
    /// minutes come to 30 before rounding.
    /// </summary>
    [ProtoMember(8)] public int PerHour { get; private set; }
    [ProtoMember(9)] public decimal MinigameCoef { get; private set; }
    [ProtoMember(10)] public int PerOfferToken { get; private set; }
}
