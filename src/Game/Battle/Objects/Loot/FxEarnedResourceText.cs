namespace Skelmoor;

/// <summary>Shows "+ 5" beside the icon of a gain. It rises and fades, even after the end of the battle.</summary>
public static class FxEarnedResourceText
{
    const float Rise = 35, CrackLifeTime = 0.9f, HidingLifeTime = 0.4f;

    /// <summary>The text's scale inside a figure on a screen, which is larger than on the road.</summary>
    const float ScreenScale = 0.5f;

    /// <param name="position">on the road, or over it</param>
    public static void Show(Vector3 position, BattleLoot.InBattleItemType type, int count)
    {
        if (EarnedPopup.Raise(position, Rise, CrackLifeTime, HidingLifeTime) is { } popup)
            Write(popup, type, count);
    }

    /// <summary>Shows the text beside a unit's figure on a screen.</summary>
    /// <param name="position">from the unit's feet, in the figure's own scale</param>
    public static void ShowBeside(SceneObject figure, Vector2 position, BattleLoot.InBattleItemType type, int count)
    {
        var container = figure.AddRect("earned", TextAnchor.MiddleCenter, position.X, position.Y, 0, 0).Object;
        container.Scale = new Vector2(ScreenScale);
        Write(EarnedPopup.Raise(container, Rise, CrackLifeTime, HidingLifeTime), type, count);
    }

    static void Write(SceneObject popup, BattleLoot.InBattleItemType type, int count)
    {
        popup.AddIcon("icons/award_" + type.ToString().ToLowerInvariant(), TextAnchor.MiddleCenter, -14, 0, scale: 0.8f);
        EarnedPopup.AddAmount(popup, count, left: -6, GetPaletteIndex(type));
    }

    static int GetPaletteIndex(BattleLoot.InBattleItemType type) => type switch
    {
        BattleLoot.InBattleItemType.Coins => Colors.CoinsPaletteIndex,
        BattleLoot.InBattleItemType.Water => Colors.WaterPaletteIndex,
        BattleLoot.InBattleItemType.Rage => Colors.RagePaletteIndex,
        _ => Colors.SolidWhitePaletteIndex,
    };
}

/// <summary>Shows an item flying up out of its trunk.</summary>
public static class FxEarnedItem
{
    const float Rise = 36, CrackLifeTime = 0.7f, HidingLifeTime = 0.3f;

    /// <summary>Where the pictures of items, parts and paints are.</summary>
    static readonly string[] folders = ["items/", "bus/", "paints/", "icons/"];

    /// <param name="itemCount">shown only for amounts, such as coins</param>
    public static void Show(Vector3 position, string itemName, int itemCount)
    {
        if (EarnedPopup.Raise(position, Rise, CrackLifeTime, HidingLifeTime) is not { } popup)
            return;

        string awardPicture = "icons/award_" + itemName;
        var candidates = folders.Select(folder => folder + itemName).Append(awardPicture);
        string? picture = candidates.FirstOrDefault(it => Assets.TryGetSprite(it, out _));
        if (picture == null)
        {
            Log.Error("Sprite not found for earned item: " + itemName);
            return;
        }

        popup.AddIcon(picture, TextAnchor.MiddleCenter, 0, 0);
        if (picture == awardPicture)
            EarnedPopup.AddAmount(popup, itemCount, left: 10, Colors.SolidWhitePaletteIndex);
    }
}

/// <summary>Creates pop-ups that rise and fade.</summary>
static class EarnedPopup
{
    const float PopStartScale = 0.5f, PopSeconds = 0.2f;

    /// <summary>Creates a small canvas that rises over the road.</summary>
    /// <returns>the parent for its content; null if the battle isn't drawn</returns>
    public static SceneObject? Raise(Vector3 position, float rise, float riseSeconds, float fadeSeconds)
    {
        var effects = GameController.Instance.BattleEffects;
        if (effects.Camera is not { } camera)
            return null;

        var container = new SceneObject("earned", effects.EffectsParent);
        container.Add(new Canvas { IsWorldSpace = true, Camera = camera, Order = BattleEffects.WordsOrder });
        container.Rect.SizeDelta = Vector2.Zero;
        container.Position = position with { Y = position.Y + ApplySpriteOffsetY.Get(position.Z) };

        return Raise(container, rise, riseSeconds, fadeSeconds);
    }

    /// <param name="container">destroyed at the end</param>
    /// <returns>the parent for its content</returns>
    public static SceneObject Raise(SceneObject container, float rise, float riseSeconds, float fadeSeconds)
    {
        var content = container.AddRect("content", TextAnchor.MiddleCenter, 0, 0, 0, 0).Object;
        content.Scale = new Vector2(PopStartScale);

        var group = content.Add(new CanvasGroup { BlocksRaycasts = false });
        new Sequence()
            .Append(content.Rect.TweenAnchoredY(rise, riseSeconds))
            .Append(group.TweenOpacity(0, fadeSeconds))
            .Insert(0, content.TweenScale(1, PopSeconds).WithEase(Ease.OutBack))
            .LinkedTo(container).OnComplete(container.Destroy);

        return content;
    }

    /// <param name="left">left edge, relative to the middle</param>
    public static void AddAmount(SceneObject popup, int count, float left, int paletteIndex) =>
        popup.AddBold($"+ {count}", TextAnchor.MiddleLeft, left, 0, size: 13, paletteIndex);
}
