namespace Skelmoor;

/// <summary>A slot for an upgrade item, with the icon of its stat.</summary>
public sealed class CollectableItemSlot : UpgradeItemSlot<CollectableItem>
{
    const float BalloonOverlap = 3;

    static readonly Color discColor = Color.FromHex("0d3a59");

    /// <summary>The disc with the icon of the slot's stat.</summary>
    SceneObject statBadge = null!;

    Image smallCharacteristicImg = null!;
    SceneObject? balloonHolder;
    BalloonMessage? tutorialUpgradeMessage;

    public int SlotIndex { get; private set; }

    public static CollectableItemSlot Add(SceneObject parent, TextAnchor anchor, float x, float y, float size = 38) =>
        parent.AddRect("item slot", anchor, x, y, size, size).Object.Add<CollectableItemSlot>();

    protected override void OnCreate()
    {
        base.OnCreate();
        statBadge = Face.AddRect("stat", TextAnchor.LowerLeft, -4, -5, 16, 16).Object;
        statBadge.Add(new ImageColorCircle { Color = discColor, IsRaycastTarget = false });
        smallCharacteristicImg = statBadge.AddIcon("icons/icon_health", TextAnchor.MiddleCenter, 0, 0, scale: 0.8f);
    }

    /// <param name="balloonHolder">the parent of its hint; null if it never has one</param>
    /// <param name="isCraft">whether the slot has a bright plus, and no sign of a stat</param>
    public void InitCollectableItemSlot(int slotIndex, SceneObject? balloonHolder, bool isCraft)
    {
        SlotIndex = slotIndex;
        this.balloonHolder = balloonHolder;
        IsCraft = isCraft;
        statBadge.Active = !isCraft;
        Init(Game.RewardResources.ItemIcons);
    }

    public void SetCreatureCharacteristicIcon(int slotIndex, CreatureTemplate creature)
    {
        var stat = UnitUpgradeManager.GetUpgradeTypeForSlot(slotIndex, creature);
        smallCharacteristicImg.Sprite = Assets.GetSprite("icons/" + UnitUpgradeManager.GetUpgradeIconSpriteName(stat));
    }

    protected override string? GetSpriteName() => Item?.Id;

    public void Lock() => SetLocked(true);

    public void Unlock() => SetLocked(false);

    void SetLocked(bool isLocked)
    {
        Locked = isLocked;
        // A locked item can't be removed, so it has no cross.
        CloseIcon.Object.Active = !isLocked;
        Object.GetOrAdd<CanvasGroup>().Opacity = isLocked ? 0.8f : 1;
    }

    public void ShowUpgradeTutorialBalloon()
    {
        if (tutorialUpgradeMessage.IsValid())
        {
            tutorialUpgradeMessage.SetupPosition();
            return;
        }

        tutorialUpgradeMessage = BalloonMessageManager.SpawnBalloon(
            Texts.Get("gui.balloon.upgradetutorial.btn.slot"), Object, balloonHolder, Corners.CornerType.Bottom,
            closeOnClick: true, BalloonOverlap, closeOnScroll: false);
    }

    public void HideUpgradeTutorialBalloon()
    {
        tutorialUpgradeMessage?.Close();
        tutorialUpgradeMessage = null;
    }
}
