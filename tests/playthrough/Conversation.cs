using System.Buffers.Binary;
using System.Text;
using Shared.Utilities;

namespace PlaythroughTests;

/// <summary>Decodes the messages that a client has sent to its server.</summary>
internal static class Conversation
{
    /// <summary>The number and the kind of each message.</summary>
    public static IEnumerable<string> Read(byte[] said)
    {
        for (var position = 0; position < said.Length;)
        {
            var number = BinaryPrimitives.ReadInt64LittleEndian(Next());
            var kind = Encoding.ASCII.GetString(CompressionUtils.Decompress(Next()));
            Next();
            yield return $"{number} {kind[(kind.LastIndexOf('.') + 1)..]}";

            byte[] Next()
            {
                var start = position + sizeof(int);
                position = start + BinaryPrimitives.ReadInt32LittleEndian(said.AsSpan(position));
                return said[start..position];
            }
        }
    }
}
