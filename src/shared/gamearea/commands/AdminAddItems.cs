using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea.Items;

namespace Shared.GameArea.Commands;

/// <summary>
/// Gives items to the player or takes them away, in the name of the people who run the server. Comes with a message in the player's
/// language.
/// </summary>
[ProtoContract(100)]
[ProtoInclude(1000)]
public class AdminAddItems : Command
{
    private const string Sender = "Admin";

    /// <summary>Items with a positive amount are given, those with a negative amount are taken away.</summary>
    [ProtoMember(1)] private ItemAmount[]? _items;

    public AdminAddItems()
    {
    }

    public AdminAddItems(params ItemAmount[] items) => _items = items;

    /// <summary>The languages of the headers, messages and actions. The first of each is in the first language, and so on.</summary>
    [ProtoMember(2)] public string[]? Languages { get; set; }

    [ProtoMember(3)] public string[]? Headers { get; set; }
    [ProtoMember(4)] public string[]? Messages { get; set; }
    [ProtoMember(5)] public string[]? Actions { get; set; }
    [ProtoMember(6)] public string? ImageUrl { get; set; }

    public IReadOnlyList<ItemAmount> Items => _items ?? [];

    /// <summary>The items that the player got. Those that were taken away have negative amounts.</summary>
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
