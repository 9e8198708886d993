using Game.Managers;
using Shared.IAP;

namespace Game.UI.Shop;

/// <summary>Tells every frame whether a pack is still on offer. Only a command can change that, so it looks only after one.</summary>
public sealed class ActivePack(IAPData model)
{
    private long _lookedAfter = -1;

    public bool IsOnOffer
    {
        get
        {
            var area = GameManager.GameArea;
            if (_lookedAfter != area.LastSequenceNumber) field = area.PurchaseManager.ActivePacks.Contains(model);
            _lookedAfter = area.LastSequenceNumber;
            return field;
        }
    }
}
