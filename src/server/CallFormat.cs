using Game.Protobuf;
using Shared.App;
using Shared.App.Features.Game.Model.Rpc;
using Shared.App.Model.Rpc;
using Shared.App.Rpc;

namespace Moxa.Server;

/// <summary>
/// Only decodes the types of messages that clients send. A small message of another type could take gigabytes of memory when decoded.
/// </summary>
internal sealed class CallFormat() : RpcMessageFormat(MaxHeadSize, MaxBodySize)
{
    private const int MaxHeadSize = 1024;
    private const int MaxBodySize = 4 * 1024 * 1024;

    /// <summary>The most commands that a valid body can contain, because each takes more than 64 bytes with the name of its type.</summary>
    private const int MaxCommands = MaxBodySize / 64;

    /// <summary>The largest compressed message, in bytes. The commands of a whole year take 350 KB, or 2.5 MB uncompressed.</summary>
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
    /// Counts the commands of a call without decoding them: an empty command takes two bytes to send, but forty in memory.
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
