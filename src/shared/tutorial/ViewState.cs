using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.Tutorial;

[ProtoContract(284)]
public class ViewState
{
    [ProtoMember(1)] private List<ViewMark> _marks = [];

    [ProtoContract(5)]
    [ProtoInclude(401)]
    public class Mark : Command
    {
        [ProtoMember(1)] private string Name { get; set; }
    }
}
