namespace Game.Protobuf;

/// <summary>Writes a model as its name.</summary>
public static class ProtoModelConverter;

/// <summary>Writes a reference to a unit as the unit's id.</summary>
public static class ProtoUnitRefConverter;
