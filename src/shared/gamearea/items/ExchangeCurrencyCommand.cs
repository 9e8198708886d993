using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.GameArea.Items;

[ProtoContract(93)]
[ProtoInclude(103)]
public class ExchangeCurrencyCommand : Command
{
    [ProtoMember(1)] public ExchangeData Data { get; private set; }
}
