using Game.Protobuf;
using Shared.Assets;
using Shared.Models;

namespace Shared.GameArea.Dialogs;

/// <summary>A dialog between cats, before or after the adventure <see cref="BelongTo"/>.</summary>
[ProtoContract(255)]
public class DialogModel : Model
{
    public DialogModel()
    {
    }

    public DialogModel(params (TextId Line, SpriteRef Character)[] lines)
    {
        _dialogs = [.. lines.Select(line => line.Line)];
        _characterSprites = [.. lines.Select(line => line.Character)];
    }

    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public Model BelongTo { get; private set; }
    [ProtoMember(3)] public ActivationMode Activation { get; private set; }
    [ProtoMember(4)] private TextId[] _dialogs;

    /// <summary>The pictures of the speakers. Each says the line with the same index.</summary>
    [ProtoMember(5)] private SpriteRef[] _characterSprites;

    public int Size => _dialogs?.Length ?? 0;

    public (TextId Line, SpriteRef Character)? GetDialog(int index) =>
        index < 0 || index >= Size ? null : (_dialogs[index], _characterSprites[index]);

    public enum ActivationMode
    {
        AdventureStart = 0,
        AdventureFinish = 1,
        AdventurePreFinish = 2,
    }
}
