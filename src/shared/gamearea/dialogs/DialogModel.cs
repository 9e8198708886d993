using Game.Protobuf;
using Shared.Assets;
using Shared.Models;

namespace Shared.GameArea.Dialogs;

[ProtoContract(255)]
public class DialogModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public Model BelongTo { get; private set; }
    [ProtoMember(3)] public ActivationMode Activation { get; private set; }
    [ProtoMember(4)] private TextId[] _dialogs;
    [ProtoMember(5)] private SpriteRef[] _characterSprites;

    public enum ActivationMode
    {
        AdventureStart = 0,
        AdventureFinish = 1,
        AdventurePreFinish = 2,
    }
}
