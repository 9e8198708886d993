/*
 * Copies an inactive object with a child, and checks that no hook runs before the copy is
 * complete. House writes its door and its number of rooms when it is created, so the log shows
 * whether the fields were filled by then.
 */
using System.Numerics;
using Moxa.Engine;

namespace EngineTests;

public sealed class CopyTests : WorldTest
{
    private sealed class House : Witness
    {
        [SceneField] public Component? Door { get; set; }
        [SceneField] private List<SceneObject> _rooms = [];
        [SceneField] public SceneObject? Street { get; set; }
        public int Visitors { get; set; }
        public List<SceneObject> Rooms => _rooms;

        protected override void OnCreated() => Write($"created:{Door?.Object.Name}:{_rooms.Count}");
    }

    [Fact]
    public void The_hooks_of_a_copy_run_when_it_is_complete_and_its_references_lead_into_it()
    {
        var street = World.Create("street");
        var template = World.Create("house");
        // The copy takes over this state, which holds its hooks back until SetActive(true).
        template.SetActive(false);
        template.Tag = "home";
        template.Transform.LocalPosition = new Vector3(1, 2, 3);
        var house = template.Add<House>();
        house.Door = World.Create("door", template).Add<Witness>();
        // This reference leads to the template itself, so the copy's list must hold the copy. The
        // street lies outside the template and must stay the same object.
        house.Rooms.Add(template);
        house.Street = street;
        // Has no SceneField attribute, so the copy starts with 0 instead of 5.
        house.Visitors = 5;

        var copy = template.Copy(street);
        Assert.Equal(("house(Clone)", "home", false), (copy.Name, copy.Tag, copy.ActiveSelf));
        Assert.Equal(new Vector3(1, 2, 3), copy.Transform.LocalPosition);
        Assert.Equal("", Read());
        copy.SetActive(true);
        Assert.Equal("house(Clone).created:door:1 door.created house(Clone).enabled door.enabled", Read());

        var own = copy.Get<House>()!;
        Assert.Same(copy.Transform.Children[0].Object, own.Door!.Object);
        Assert.Same(copy, own.Rooms[0]);
        Assert.Same(street, own.Street);
        Assert.Equal(0, own.Visitors);
        // The template's own list must not be changed by the copying.
        Assert.Same(template, house.Rooms[0]);
    }
}
