/*
 * Checks which instance a PoolManager hands out and which objects it takes back, against a bare
 * World that the test framework builds anew for each test.
 */
using Game.Pools;
using Moxa.Engine;

namespace ClientTests;

public sealed class PoolTests : IDisposable
{
    private readonly World _world = new();
    private readonly PoolManager _pool;

    public PoolTests() => _pool = new(_world);

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_pool_reuses_the_oldest_instance_first()
    {
        var template = _world.Create("Spark");
        var sparks = Enumerable.Range(0, 3).Select(_ => _pool.Get(template)).ToList();
        Assert.Equal(3, sparks.Distinct().Count());
        // The first Get has renamed the template and switched it off, yet the pool still answers
        // to the old name, "Spark".
        Assert.Equal(("Spark_reference", false), (template.Name, template.Active));
        foreach (var spark in sparks) _pool.Put(spark);
        Assert.All(sparks, spark => Assert.False(spark.Active));
        Assert.Same(sparks[0], _pool.Get("Spark"));
        Assert.True(sparks[0].Active);
    }

    [Fact]
    public void A_pool_takes_back_only_its_own_instances()
    {
        var stranger = _world.Create("Stranger");
        _pool.Put(stranger);
        // Put destroys an object that no pool owns; the step comes before IsAlive is read, so that
        // the destruction has taken effect.
        _world.Step(0.1f);
        Assert.False(stranger.IsAlive);
        Assert.Throws<ArgumentException>(() => _pool.Preload("", _world.Create("Cat")));
        _pool.Preload("Cats", _world.Create("Cat"));
        Assert.Throws<InvalidOperationException>(() => _pool.Preload("Cats", _world.Create("Cat")));
        var cat = _pool.Get("Cats")!;
        _pool.ClearPool();
        _pool.Put(cat);                     // The object is destroyed, because its pool is gone.
        _world.Step(0.1f);
        Assert.False(cat.IsAlive);
        Assert.False(_pool.HasPoolCollection("Cats"));
    }
}
