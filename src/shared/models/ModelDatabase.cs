using Game.Protobuf;

namespace Shared.Models;

public sealed class ModelDatabase
{
}
