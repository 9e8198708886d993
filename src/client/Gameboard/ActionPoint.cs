using System.Numerics;
using Moxa.Engine;

namespace Game.Gameboard;

public sealed class ActionPointData
{
    public Vector3 Position { get; internal set; }
}

/// <summary>Marks a place in a scene at which something is to happen.</summary>
public sealed class ActionPoint : Component
{
    private readonly ActionPointData _data = new();

    /// <summary>The marker's data, with its current place.</summary>
    public ActionPointData Data
    {
        get
        {
            _data.Position = Transform.Position;
            return _data;
        }
    }
}
