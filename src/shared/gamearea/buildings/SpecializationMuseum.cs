using Game.Protobuf;
using Shared.GameArea.Cats;
using Shared.GameArea.Collections;
using Shared.Platform.Messages;

namespace Shared.GameArea.Buildings;

/// <summary>Stores the collections, and adds each new cat to them.</summary>
[ProtoContract(216)]
[ProtoInclude(105)]
public sealed class SpecializationMuseum : Specialization, ITypedMessageListener<Cat.Summon>
{
    public SpecializationMuseum()
    {
    }

    public SpecializationMuseum(Building building) : base(building)
    {
    }

    [ProtoMember(1)] private List<Collection> _collections = [];

    public IReadOnlyList<Collection> Collections => _collections;

    public Collection? GetCollection(CollectionData data) => _collections.Find(collection => collection.Data == data);

    public void HandleMessage(Cat.Summon message)
    {
        foreach (var collection in _collections)
            if (!collection.IsRewarded) collection.TryToUnlockItem(message.Cat.Data);
    }

    /// <summary>Adds collections that are new in the design data, and removes those that aren't in it any more.</summary>
    [ProtoDeserialized]
    protected override void Initialize()
    {
        base.Initialize();
        if (Building is null) return;
        _collections.DestroyAll(collection => collection.Data is null);
        foreach (var data in GameArea.Config.Collections)
            if (GetCollection(data) is null) _collections.Add(new(GameArea, data));
        GameArea.Dispatcher.AddListener(this);
    }
}
