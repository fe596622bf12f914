namespace Skelmoor;

/// <summary>Shows one tile: its picture with the cell's fog, its price, loot and shadows.</summary>
public sealed class CellViewer(Cell cell, Sprite? sprite) : Component, ICellViewer
{
    const float BigJump = 10, SmallJump = 2, JumpSeconds = 0.2f;

    /// <summary>
    /// The seconds after a big jump in which the tile only makes small ones. Seen closely, it fills the screen, which would flicker dangerously
    /// if the tile jumped as fast as the player taps it.
    /// </summary>
    const double CalmSeconds = 0.5;

    /// <summary>The height of the visible earth below a tile's lowest corner.</summary>
    public const float WallHeight = 24;

    TileRenderer cellSprite = null!;
    LockedCover lockedCover = null!;
    TileShadows shadows = null!;
    SpriteRenderer? fogBank;
    CellCostIcon? tileCostInstance;
    SceneObject? loot;
    RewardIcon? rewardIcon;
    BalloonMessage? staminaTutorialBalloon;
    Tween? tweenJump;
    double lastBigJumpTime = double.MinValue;

    /// <summary>Whether the whole map has been drawn. Before that, the tile shows neither mist nor price.</summary>
    bool mapDrawingComplete;

    /// <summary>Whether the tile shows a price in fuel.</summary>
    public bool IsCellWithStamina => cell.CanBeOpenedForFuel;

    /// <summary>The price; null if the tile isn't for sale.</summary>
    public SceneObject? Price => tileCostInstance?.Object;

    /// <summary>How far the price has moved to keep clear of the HUD.</summary>
    public Vector2 PriceOffset => tileCostInstance?.Offset ?? default;

    protected override void OnCreate()
    {
        Object.Position = Map.GetPosition(cell.Coord);
        cellSprite = Object.Add(new TileRenderer(sprite));
        lockedCover = new SceneObject("locked cover", Object) { Position = new Vector3(0, 0, -0.1f) }.Add<LockedCover>();
        // far enough back to be behind all tiles
        shadows = new SceneObject("shadows", Object) { Position = new Vector3(0, -WallHeight, 80) }.Add<TileShadows>();
        TutorialStorage.Instance.TutorialPassed += OnTutorialPassed;
    }

    protected override void OnDestroy() => TutorialStorage.Instance.TutorialPassed -= OnTutorialPassed;

    void ICellViewer.Destroy() => Object.Destroy();

    /// <summary>Colours the tile. The caller destroys the light.</summary>
    public TileLight AddLight(Color color) => AddLight(new TileLight(sprite) { Color = color });

    /// <summary>Colours the tile with a pulsing light. The caller destroys it.</summary>
    public TileLight AddPulsingLight(Color color) => AddLight(new TileLight(sprite) { Color = color, Pulses = true });

    TileLight AddLight(TileLight light) => new SceneObject("light", Object) { Position = new Vector3(0, 0, -0.2f) }.Add(light);

    public void UpdateColor()
    {
        cellSprite.Visible = cell.CellColor != Cell.Color.None;
        cellSprite.Material = FogMaterials.Get(cell);

        if (!mapDrawingComplete)
            return;

        UpdateFogBank();
        UpdateLockedCover();
        UpdateCostIconAndBalloon();
    }

    public void MapDrawingFinished()
    {
        mapDrawingComplete = true;
        UpdateColor();
    }

    public void UpdateShadows(bool hasLeftShadow, bool hasRightShadow)
    {
        shadows.IsLeftShown = hasLeftShadow;
        shadows.IsRightShown = hasRightShadow;
        cellSprite.IsLeftWallShown = hasLeftShadow;
        cellSprite.IsRightWallShown = hasRightShadow;

        var grid = TilesStorage.Instance.CellCollection;
        shadows.FadesOutLeft = !grid.IsCellVisible(TileUtils.GetUpLeftCoord(cell.Coord));
        shadows.FadesOutRight = !grid.IsCellVisible(TileUtils.GetUpRightCoord(cell.Coord));
    }

    public void NotifyLocked() => WarningMessageManager.ShowMessage(Texts.Get("gui.map.tile.locked.warning.onclick"));

    /// <summary>Adds mist to a tile at the edge of the known map, or removes it.</summary>
    void UpdateFogBank()
    {
        if (cell.CellColor == Cell.Color.Black)
        {
            fogBank ??= AddFogBank();
            return;
        }

        fogBank?.Object.TweenY(30, 0.9f).Relative();
        fogBank?.TweenAlpha(0, 0.9f).OnComplete(fogBank.Object.Destroy);
        fogBank = null;
    }

    SpriteRenderer AddFogBank()
    {
        float x = GetNoiseBetween(-30, 18, seed: 1);
        float y = GetNoiseBetween(8, 28, seed: 2);
        var bank = Map.AddSprite(Object, "map/fog-bank", x, y, Map.FogOrder);
        bank.Tint = MapMist.ForActiveSet.Bank.WithAlpha(0.7f);
        bank.Object.Scale = new Vector2(GetNoiseBetween(0.75f, 1.05f, seed: 3));
        bank.Object.TweenX(12, GetNoiseBetween(4, 8, seed: 4)).Relative().WithEase(Ease.InOutSine).WithYoyo();
        return bank;

        float GetNoiseBetween(float min, float max, int seed) => float.Lerp(min, max, MapBackground.GetNoise(cell.Coord, seed));
    }

    /// <summary>Lights the corners of the tile that face the missions blocking it.</summary>
    void UpdateLockedCover()
    {
        var corners = default(TileShaderData);
        if (cell is { CellColor: Cell.Color.PreGreen, IsPermanentlyBlocked: false })
        {
            foreach (var mission in cell.BlockedByOffsets)
                corners = corners.Merge(TileShaderData.GetData(mission));
        }

        lockedCover.Data = corners;
    }

    void UpdateCostIconAndBalloon()
    {
        if (IsCellWithStamina)
        {
            tileCostInstance ??= new SceneObject("price", Object).Add(new CellCostIcon(WebConfigParams.Instance.StaminaSpendTile));
        }
        else
        {
            tileCostInstance?.Object.Destroy();
            tileCostInstance = null;
        }

        UpdateStaminaTutorialBalloon();
    }

    /// <summary>Makes the price fly away after it was paid.</summary>
    public void SpendStamina()
    {
        if (tileCostInstance == null)
            Log.Warning("Trying to spend stamina, but icon not instantiated");

        tileCostInstance?.FlyOut();
        tileCostInstance = null;
    }

    void OnTutorialPassed(string name)
    {
        if (name == TutorialStorage.TutorialStaminaTile)
            UpdateStaminaTutorialBalloon();
    }

    /// <summary>
    /// Whether the tile shows the hint for new players. Only the tile to continue at does, because more balloons would hide prices.
    /// </summary>
    bool NeedsTutorial => IsCellWithStamina && !TutorialStorage.Instance.IsTutorialPassed(TutorialStorage.TutorialStaminaTile)
        && cell == TilesStorage.Instance.CellCollection.FindNextTile();

    public void UpdateStaminaTutorialBalloon() =>
        BalloonMessageManager.CheckBalloon(NeedsTutorial, ref staminaTutorialBalloon, SpawnTutorialBalloon);

    BalloonMessage SpawnTutorialBalloon()
    {
        var balloonPosition = Map.GetPosition(cell.Coord) + new Vector3(0, 52, -32);
        MapController.Instance.MapScroller.BringIntoView(balloonPosition.AsVector2());
        return MapController.Instance.SpawnBalloonAtMap(
            Texts.Get("gui.map.tile.stamina.tutorial"), balloonPosition, Corners.CornerType.Bottom);
    }

    public void Jump(bool isBigJump)
    {
        TweenUtils.KillAndNull(ref tweenJump, complete: true);

        var shadow = MapController.Instance.Map.ShadowBehindTile;
        shadow.Show(cell);

        bool jumpsFar = isBigJump && Clock.Unscaled - lastBigJumpTime >= CalmSeconds;
        if (jumpsFar)
            lastBigJumpTime = Clock.Unscaled;

        float restY = Object.Position.Y;
        Object.Position -= new Vector3(0, jumpsFar ? BigJump : SmallJump, 0);
        FpsManager.Instance.PushHighFps(nameof(CellViewer));

        tweenJump = Object.TweenY(restY, JumpSeconds).OnKill(() =>
        {
            shadow.Hide(cell);
            FpsManager.Instance.PopFps(nameof(CellViewer));
        });
    }

    public void UpdateRewardIcon(Cell.VisualCellReward reward)
    {
        // a mission shows its loot once it is discovered, a plain tile only once it is open
        var minColor = cell.IsMission ? Cell.Color.PreGreen : Cell.Color.Green;
        if (cell.CellColor < minColor)
            return;

        if (reward != Cell.VisualCellReward.None && cell.RewardStatus != Cell.Reward.Collected)
        {
            rewardIcon ??= AddRewardIcon();
            rewardIcon.Set(reward);
            return;
        }

        loot?.Destroy();
        loot = null;
        rewardIcon = null;
    }

    RewardIcon AddRewardIcon()
    {
        loot = new SceneObject("loot", Object);
        return cell.IsMission ? AddMissionLoot(loot) : AddTileLoot(loot);
    }

    /// <summary>Adds a small luggage icon on the road, beside the mission's sign.</summary>
    RewardIcon AddMissionLoot(SceneObject parent)
    {
        float x = TileSprites.HasRoadOnLeft(cell.TileId) ? -20 : 20;
        var sign = Map.AddCanvas(parent, "sign", x, 25).Object;
        var icon = sign.AddRect("icon", TextAnchor.MiddleCenter, 0, 0, 0, 0).Object;
        icon.Scale = new Vector2(0.8f);
        sign.Add(new HudAvoider { Size = new Vector2(24), OnlyFades = true });
        return icon.Add(new RewardIcon { HasShadows = true });
    }

    /// <summary>Adds the loot that can be collected now, which glows and hops.</summary>
    static RewardIcon AddTileLoot(SceneObject parent)
    {
        var sign = Map.AddCanvas(parent, "sign", 0, 35).Object;
        var icon = sign.AddRect("icon", TextAnchor.MiddleCenter, 0, 0, 0, 0);
        icon.Object.Scale = new Vector2(1.4f);
        sign.Add(new HudAvoider { Size = new Vector2(34) });
        Map.AddRing(parent);
        sign.AddLight(Color.White, TextAnchor.MiddleCenter, 0, 3, scale: 1.1f);
        // in front of the light
        icon.Object.SiblingIndex = int.MaxValue;
        icon.TweenAnchoredY(5, 0.6f).WithEase(Ease.InOutSine).WithYoyo();

        return icon.Object.Add<RewardIcon>();
    }
}

/// <summary>The price above a tile that can be opened for fuel, and the dashed line around the tile.</summary>
public sealed class CellCostIcon(int staminaCost) : Component
{
    CanvasGroup label = null!;
    HudAvoider hudAvoider = null!;
    SpriteRenderer ring = null!;

    protected override void OnCreate()
    {
        Object.Add<MovementGuard>().OnMoved();
        ring = Map.AddRing(Object);
        label = Map.AddCanvas(Object, "label", 0, 40);
        hudAvoider = label.Object.Add(new HudAvoider { Size = new Vector2(42, 26) });
        label.Object.AddIcon("map/price", TextAnchor.MiddleCenter, 0, 0);
        label.Object.AddIcon("icons/award_fuel", TextAnchor.MiddleCenter, -9, 2.5f, scale: 0.85f);
        label.Object.AddCaption($"{-staminaCost}", TextAnchor.MiddleCenter, 7, 2.5f, maxWidth: 19, size: 12);
    }

    public Vector2 Offset => hudAvoider.Offset;

    public void FlyOut()
    {
        hudAvoider.Enabled = false;
        ring.Visible = false;

        new Sequence()
            .Insert(0, label.Object.TweenY(40, 0.6f).Relative().WithEase(Ease.OutCubic))
            .Insert(0.25f, label.TweenOpacity(0, 0.5f))
            .LinkedTo(Object)
            .OnComplete(Object.Destroy);
    }
}
