using Game.Protobuf;
using Shared.App;
using Shared.App.Features.Game.Model.Rpc;
using Shared.App.Model.Rpc;
using Shared.App.Rpc;

namespace Moxa.Server;

/// <summary>Decodes only what a client has reason to send: a small message of another type can take gigabytes to build.</summary>
internal sealed class CallFormat() : RpcMessageFormat(MaxHeadSize, MaxBodySize)
{
    private const int MaxHeadSize = 1024;
    private const int MaxBodySize = 4 * 1024 * 1024;

    /// <summary>A command with its type name is longer than 64 bytes, so no honest body holds more.</summary>
    private const int MaxCommands = MaxBodySize / 64;

    /// <summary>Compressed. A whole year of play takes 350 KB, or 2.5 MB uncompressed.</summary>
    private const int MaxPackedSize = 1024 * 1024;

    private static readonly HashSet<Type> _batches = [typeof(ExecuteBatchCall), typeof(PrepareBatchCall)];
    private static readonly HashSet<Type> _others =
        [typeof(RpcHandshake), typeof(GetStateCall), typeof(CheckInboxCall), typeof(MoveToCall), typeof(ReplaceWithCall)];

    public override int MaxMessageSize => MaxPackedSize;

    protected override object Read(Type type, byte[] body)
    {
        if (!_batches.Contains(type) && !_others.Contains(type)) throw new AppException.UnknownMessage(type);
        if (_batches.Contains(type) && CountCommands(body) > MaxCommands)
            throw new InvalidDataException("The batch has too many commands.");
        return base.Read(type, body);
    }

    /// <summary>
    /// Counts the fields of a call's batch without decoding them: an empty one takes two bytes to send, but forty in memory.
    /// </summary>
    private static int CountCommands(byte[] body)
    {
        var reader = new ProtoReader(body, body.Length, null);
        var count = 0;
        while (reader.ReadFieldHeader() > 0)
        {
            var batch = reader.StartSubItem();
            for (; reader.ReadFieldHeader() > 0; count++) reader.SkipField();
            reader.EndSubItem(batch);
        }
        return count;
    }
}
