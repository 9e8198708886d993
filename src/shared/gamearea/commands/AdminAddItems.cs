using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea.Items;

namespace Shared.GameArea.Commands;

/// <summary>Gives or takes items on behalf of the game's operators, with a message in the player's language.</summary>
[ProtoContract(100)]
[ProtoInclude(1000)]
public class AdminAddItems : Command
{
    private const string Sender = "Admin";

    /// <summary>Amounts above zero are given, others taken.</summary>
    [ProtoMember(1)] private ItemAmount[]? _items;

    public AdminAddItems()
    {
    }

    public AdminAddItems(params ItemAmount[] items) => _items = items;

    /// <summary>The languages of the texts: the first headline, message and action are in the first one.</summary>
    [ProtoMember(2)] public string[]? Languages { get; set; }

    [ProtoMember(3)] public string[]? Headers { get; set; }
    [ProtoMember(4)] public string[]? Messages { get; set; }
    [ProtoMember(5)] public string[]? Actions { get; set; }
    [ProtoMember(6)] public string? ImageUrl { get; set; }

    public IReadOnlyList<ItemAmount> Items => _items ?? [];

    /// <summary>What the player got. What was taken has an amount below zero.</summary>
    public ItemArray Received { get; } = new();

    public IReadOnlyDictionary<string, string>? HeaderText => ByLanguage(Headers);
    public IReadOnlyDictionary<string, string>? MessageText => ByLanguage(Messages);
    public IReadOnlyDictionary<string, string>? ActionText => ByLanguage(Actions);

    protected override void Execute()
    {
        foreach (var item in Items)
        {
            if (item.Amount > 0)
            {
                Received.Merge(GameArea.Inventory.AddItem(item, ItemSourceType.Admin, Sender));
                continue;
            }
            GameArea.Inventory.RemoveItem(item.Select(-item.Amount), ItemSourceType.Admin, Sender);
            Received.Merge(item);
        }
    }

    private Dictionary<string, string>? ByLanguage(string[]? texts) =>
        texts is null ? null : Languages!.Zip(texts).ToDictionary(pair => pair.First, pair => pair.Second);
}
