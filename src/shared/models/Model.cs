using Game.Protobuf;

namespace Shared.Models;

/// <summary>A record of the design data. Whoever mentions one stores its name.</summary>
[ProtoConverter(typeof(ProtoModelConverter))]
public interface Model
{
    string Name { get; set; }
}
