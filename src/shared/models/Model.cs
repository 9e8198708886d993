using Game.Protobuf;

namespace Shared.Models;

/// <summary>A record of the design data. Whoever mentions one stores its name.</summary>
[ProtoConverter(nameof(Name))]
public interface Model
{
    string Name { get; set; }
}
