/*
 * Turns property names into sounds: each property calls Find without an argument, the compiler
 * fills in the property's own name, and AudioClipGroup.Find looks that name up in the sound
 * catalogue. Renaming a property therefore changes which sound it asks for, and a name without a
 * sound throws a FormatException when the property is read, not when the game is built. Callers go
 * through Instance, which is null before a holder is created and after it is destroyed.
 */
using System.Runtime.CompilerServices;
using Moxa.Engine;

namespace Game.Sound;

/// <summary>The sounds that code plays. Each property is called like its sound in content/sounds.</summary>
public sealed class SoundGeneralHolder : Component
{
    public static SoundGeneralHolder? Instance { get; private set; }

    public AudioClipGroup DefaultOnButtonClick => Find();
    public AudioClipGroup TeletypeText => Find();
    public AudioClipGroup DefaultOpenPopup => Find();
    public AudioClipGroup DefaultClosePopup => Find();
    public AudioClipGroup DropBoxWithCat => Find();
    public AudioClipGroup TapOnBoxWithCat => Find();
    public AudioClipGroup OpenBoxWithCat => Find();
    public AudioClipGroup FlyingResourcePremium => Find();
    public AudioClipGroup FlyingResourceCoin => Find();
    public AudioClipGroup FlyingResourcePearl => Find();
    public AudioClipGroup FlyingResourceFood => Find();
    public AudioClipGroup FlyingResourceMaterial => Find();
    public AudioClipGroup FlyingResourceMoon => Find();
    public AudioClipGroup FlyingResourceApplause => Find();
    public AudioClipGroup FlyingResourceThing => Find();
    public AudioClipGroup CatExitHouse => Find();
    public AudioClipGroup CatEnterToPortal => Find();
    /// <summary>
    /// The spelling is part of the lookup, so it must change together with the sound's name in the
    /// settings or files.
    /// </summary>
    public AudioClipGroup PortalApear => Find();
    public AudioClipGroup CatTokenAdd => Find();
    public AudioClipGroup CatTokenNewCat => Find();
    public AudioClipGroup OpenNewArea => Find();
    public AudioClipGroup BuildingStart => Find();
    public AudioClipGroup BuildingEnd => Find();
    public AudioClipGroup CollectCoin => Find();
    public AudioClipGroup CollectFood => Find();
    public AudioClipGroup CollectMaterial => Find();
    public AudioClipGroup SetupDecoration => Find();
    public AudioClipGroup LevelUpCat => Find();
    public AudioClipGroup SkillLevelUp => Find();
    public AudioClipGroup TreasureHuntingOpenTile => Find();
    public AudioClipGroup TreasureHuntingFindBonus => Find();
    public AudioClipGroup TreasureHuntingFindSphere => Find();
    public AudioClipGroup ShowBubble => Find();
    public AudioClipGroup Refuse => Find();
    public AudioClipGroup CatMeow => Find();
    public AudioClipGroup CatPurr => Find();
    public AudioClipGroup CatTrill => Find();

    protected override void OnCreated() => Instance = this;

    protected override void OnDestroyed()
    {
        // If a newer holder has taken over Instance, destroying this one must not clear it.
        if (Instance == this) Instance = null;
    }

    /// <summary>
    /// Call this directly from a property: from a helper method, the name passed on would be the
    /// helper's.
    /// </summary>
    private AudioClipGroup Find([CallerMemberName] string name = "") => AudioClipGroup.Find(name, World);
}
