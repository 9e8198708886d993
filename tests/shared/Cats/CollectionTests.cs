/*
 * Checks that a museum's collection follows the cats in town, including those summoned before it
 * was built, and can be collected once when all its cats are there.
 */
using Shared.GameArea.Buildings;
using Shared.GameArea.Collections;
using SharedTests.GameArea;

namespace SharedTests.Cats;

public class CollectionTests
{
    private readonly TestTown _town = new();

    /// <summary>
    /// Looked up on each access, so that it belongs to the current area after a reload. It needs a
    /// museum in town with exactly one collection.
    /// </summary>
    private Collection Stars => _town.Area.Buildings.Museum!.GetSpecialization<SpecializationMuseum>()!.Collections.Single();

    [Fact]
    public void A_museum_counts_the_cats_in_town()
    {
        _town.Summon(_town.Design.Lucky);
        _town.Area.Buildings.AddBuilding(_town.Design.Museum, default);
        Assert.Equal((1, false), (Stars.UnlockedCount, Stars.CanBeRewarded));
        Assert.False(new Collection.Collect(Stars).Check(_town.Context));

        _town.Summon(_town.Design.Molly);
        Assert.True(Stars.CanBeRewarded);
        _town.Reload();
        Assert.True(Stars.CanBeRewarded);
        _town.Run(new Collection.Collect(Stars));
        Assert.Equal((true, false, 1), (Stars.IsRewarded, Stars.CanBeRewarded, _town.Area.CurrentPearls.Amount));
        Assert.False(new Collection.Collect(Stars).Check(_town.Context));
    }
}
