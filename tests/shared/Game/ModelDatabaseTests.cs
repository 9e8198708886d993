/*
 * Checks what ModelDatabase makes of a package of records, whole or damaged. Each test starts with
 * the packed sample design, changes _package where needed, and calls Load, which serializes the
 * package and reads it back. The test object is also a log printer, so that it can see the errors
 * reported while reading.
 */
using System.Collections.Concurrent;
using Game.Protobuf;
using Shared.GameArea;
using Shared.GameArea.Area;
using Shared.GameArea.Items;
using Shared.Models;
using Shared.Platform.Logger;
using SharedTests.Design;

namespace SharedTests.Game;

public sealed class ModelDatabaseTests : ILogPrinter
{
    /// <summary>
    /// The printer is installed through a static call, so errors from other threads may arrive too.
    /// Hence the concurrent queue, and an assertion that looks for one message and ignores others.
    /// </summary>
    private readonly ConcurrentQueue<string?> _errors = [];
    private readonly ModelPackage _package = new DesignModels(new SampleDesign().Data).Pack();

    void ILogPrinter.Info(string module, string message) { }
    void ILogPrinter.Error(Exception? exception) => _errors.Enqueue(exception?.Message);

    [Fact]
    public void A_package_is_read_in_any_order()
    {
        // Reversing the records changes which of them come before those they refer to. References
        // must still end at the one shared instance, as Assert.Same shows below.
        Array.Reverse(_package.Data);
        var models = Load();

        Assert.Equal("1", models.ModelVersion);
        var data = models.GetModel<GameAreaData>("GameAreaData")!;
        Assert.Same(models.GetModel<Item>("Coins"), data.CoinItem);
        Assert.Equal([1, 2], models.GetModel<BuildingItem>("Farm")!.InitialState.Chain().Select(level => level.Level));
        Assert.Throws<InvalidCastException>(() => models.GetModel<BuildingItem>("Coins"));
        Assert.Equal("Model Moon not loaded!", Assert.Throws<InvalidOperationException>(() => models.GetModel<Item>("Moon")).Message);
    }

    [Fact]
    public void A_record_that_cannot_be_read_is_missing_and_the_others_are_there()
    {
        Array.Find(_package.Data, entry => entry.Name == "Coins")!.Type = "Shared.GameArea.Items.Fishbone";
        var models = Load();

        // The name is known but its record couldn't be read, so the answer is null. A name that
        // the package never had, like "Moon" above, throws instead.
        Assert.Null(models.GetModel<Item>("Coins"));
        Assert.Null(models.GetModel<GameAreaData>("GameAreaData")!.CoinItem);
        Assert.Equal("Food", models.GetModel<GameAreaData>("GameAreaData")!.FoodItem.Name);
    }

    [Fact]
    public void A_grid_without_its_maps_cant_be_read()
    {
        Array.Find(_package.Data, entry => entry.Name == "Ground")!.Data =
            ProtoSerializer.Instance.Serialize(new GridCellsData { Name = "Ground" });

        Assert.Null(Load().GetModel<GridCellsData>("Ground"));
    }

    [Fact]
    public void A_list_that_mentions_an_unknown_record_is_unset_and_the_log_names_it()
    {
        _package.Data = Array.FindAll(_package.Data, entry => entry.Name != "Bell");
        // Has to happen before Load, because the errors are reported during reading.
        Log.InstallPrinter(this);
        var data = Load().GetModel<GameAreaData>("GameAreaData")!;

        // One missing element unsets the whole list and doesn't just shorten it, while a single
        // reference such as CoinItem still resolves.
        Assert.Null(data.Currencies);
        Assert.Equal("Coins", data.CoinItem.Name);
        Assert.Contains("Bell model instance is not loaded", _errors);
    }

    [Fact]
    public void A_damaged_package_gives_an_empty_database() =>
        Assert.Null(ModelDatabase.FromBytes([1, 2, 3]).ModelVersion);

    [Fact]
    public void A_reference_finds_its_record_by_name()
    {
        var models = Load();
        var coins = new ModelRef<Item>("Coins", models);
        // A reference made from a name equals one made from the record itself.
        Assert.Equal(new ModelRef<Item>(models.GetModel<Item>("Coins")), coins);
        Assert.Same(models.GetModel<Item>("Coins"), coins.Value);
        // Without a database a reference still prints its name, and only the default one prints
        // "Invalid".
        Assert.Equal(("Moon", "Invalid"), (new ModelRef<Item>("Moon", null).ToString(), default(ModelRef<Item>).ToString()));
    }

    /// <summary>
    /// Serializes at the moment of the call, so changes to _package count only if they come first.
    /// </summary>
    private ModelDatabase Load() => ModelDatabase.FromBytes(ProtoSerializer.Instance.Serialize(_package));
}
