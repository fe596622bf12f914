using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// A mission's marker: a red tile with a sign until it is won, then a golden one with its stars. The campaign's last mission then also
/// shows the bus.
/// </summary>
public sealed class MissionMapObject : SpecialMapObject, ILateFrameHandler
{
    public static readonly Color ColorMissionNew = Color.FromHex("d1330499"), ColorMissionPassed = Color.FromHex("ffff0033");

    const float DefaultStarsY = 60, StarsOverSignY = 76, SignY = 28;

    TileLight? light;
    SpriteRenderer border = null!, sign = null!;
    SceneObject? label;
    float starsY = DefaultStarsY;
    BalloonMessage? tutorialBalloonMessage;

    public int MissionId { get; private set; }
    public EmptyStar Stars { get; private set; } = null!;

    /// <summary>Whether the mission hasn't been won yet.</summary>
    public bool IsNew => border.Visible;

    protected override void OnCreate()
    {
        base.OnCreate();
        border = Map.AddRing(Object);
        sign = Map.AddSprite(Body, "map/zombiesMap", 0, SignY, Map.SignOrder);
        sign.Object.TweenScale(new Vector2(0.97f, 1.06f), 0.8f).WithEase(Ease.InOutSine).WithYoyo();
        Stars = new SceneObject("stars", Body).Add<EmptyStar>();
    }

    /// <summary>Shows the mission's current state: new, or won with its stars.</summary>
    public void InitMission(Coord mapPosition, Cell.Color cellColor, int missionId)
    {
        MissionId = missionId;

        var mission = MissionsStorage.Instance.Missions[missionId];
        int stars = MissionsStorage.Instance.GetStarCount(missionId);
        bool isWon = stars > 0;
        bool isEndReached = isWon && mission.IsCephalopodaMission;

        var tile = TilesStorage.Instance.CellCollection.GetCell(mapPosition)?.Viewer as CellViewer;
        light ??= tile?.AddLight(ColorMissionNew);
        light?.Color = isWon ? ColorMissionPassed : ColorMissionNew;

        Stars.Init(stars, mission.HasBoss);
        border.Visible = !isWon;
        sign.Visible = !isWon || isEndReached;
        sign.Sprite = Assets.GetSprite(isEndReached ? "map/busMap" : GetSignName(mission));
        starsY = isEndReached ? StarsOverSignY : DefaultStarsY;
        Stars.Object.Position = new Vector3(0, starsY, 0);

        if (isEndReached)
        {
            label ??= AddLabel("gui.map.tile.end");
        }
        else if (mission.IsAdditional)
        {
            label ??= AddLabel("gui.map.tile.additional");
            label.Active = !isWon;
        }

        Init(mapPosition, cellColor);
    }

    public void OnLateFrame()
    {
        if (!Stars.Object.Active)
            return;

        // stars under the HUD fade out, because they would show through between its words
        var controller = MapController.Instance;
        bool isCovered = controller.HudAreas.Overlaps(HudAreas.ToScreen(Stars.Bounds, controller.MainCamera));
        Stars.UpdateOpacity(isCovered ? 0 : 1);
    }

    /// <summary>Returns the sign of a mission that isn't won.</summary>
    public static string GetSignName(MissionInfo mission)
    {
        if (mission.HasBoss)
            return "map/skullMap";

        bool needsStars = FeaturesLocker.Instance.MinStarsForAutoUnlock(mission.FeatureID) > 0;
        return needsStars ? "map/starsMap" : "map/zombiesMap";
    }

    SceneObject AddLabel(string text)
    {
        const float minWidth = 46, maxWidth = 76, margin = 4;
        var sign = Map.AddCanvas(Object, "label", 0, 19);
        sign.Object.Add(new HudAvoider { Size = new Vector2(minWidth, 13), OnlyFades = true });

        var tag = sign.Object.AddImage("ui/price-tag", TextAnchor.MiddleCenter, 0, 0, minWidth, 13);
        var caption = sign.Object.AddCaption(Texts.GetUpper(text), TextAnchor.MiddleCenter, 0, 0.5f, maxWidth - 2 * margin, size: 8);
        float textWidth = caption.PreferredWidth * caption.Object.Scale.X;
        tag.Rect.SizeDelta = new Vector2(Math.Clamp(textWidth + 2 * margin, minWidth, maxWidth), 13);

        return sign.Object;
    }

    public override void UpdateByColor(Cell.Color color)
    {
        bool wasKnown = Object.Active;
        base.UpdateByColor(color);
        light?.Visible = Object.Active;
        // show the player which mission he has discovered
        if (!wasKnown && Object.Active)
            BringIntoView();

        CheckTutorialBalloon();
    }

    public void BringIntoView() =>
        MapController.Instance.MapScroller.BringIntoView(Object.WorldPosition.AsVector2() + new Vector2(0, DefaultStarsY));

    void CheckTutorialBalloon()
    {
        bool needsTutorial = Object.Active && TutorialStorage.Instance.StartMission.WaitingMission == MissionId;
        BalloonMessageManager.CheckBalloon(needsTutorial, ref tutorialBalloonMessage, SpawnTutorialBalloon);
    }

    BalloonMessage SpawnTutorialBalloon() => MapController.Instance.SpawnBalloonAtMap(
        Texts.Get("gui.map.tile.mission.tutorial"), Object.WorldPosition + new Vector3(0, 73, -36), Corners.CornerType.Bottom);

    /// <summary>Whether the sign or the stars are visible there. They usually cover the tiles behind.</summary>
    public bool IsVisibleAt(Vector2 position) => Object.Active && (IsNew ? sign.Bounds : Stars.Bounds).Contains(position);

    public void HideStars() => Stars.Object.Active = false;

    /// <summary>Makes the stars leap out of the tile and settle.</summary>
    public IEnumerator<float> AnimateStars()
    {
        var row = Stars.Object;
        row.Active = true;
        row.Position = row.Position with { Y = starsY - 9 };
        Stars.Animate();
        yield return Timing.WaitFor(new Sequence()
            .Append(row.TweenY(starsY + 8, 0.2f).WithEase(Ease.OutQuad))
            .Append(row.TweenY(starsY, 0.3f).WithEase(Ease.InOutQuad)));
    }
}

/// <summary>The row of stars above a won mission. The middle one is a skull if there was a boss.</summary>
public sealed class EmptyStar : Component
{
    const float StarIntervalSeconds = 0.2f, FadeSeconds = 0.15f;

    static readonly (float X, float Y, float Scale)[] positions = [(-15.3f, -0.3f, 0.92f), (0, 1.5f, 1.12f), (15.3f, -0.3f, 0.92f)];

    SpriteRenderer row = null!;
    SpriteRenderer[] stars = null!;
    float opacity = 1;

    public Bounds Bounds => row.Bounds;

    /// <summary>Moves the opacity towards the target. Called once per frame.</summary>
    public void UpdateOpacity(float target)
    {
        if (opacity == target)
            return;

        float step = Clock.DeltaTime / FadeSeconds;
        opacity = Math.Clamp(target, opacity - step, opacity + step);
        row.Tint = Color.White.WithAlpha(opacity);

        foreach (var star in stars)
            star.Tint = row.Tint;
    }

    protected override void OnCreate()
    {
        row = Map.AddSprite(Object, "map/blackStars", 0, 0, Map.SignOrder);
        stars = [.. positions.Select(position => Map.AddSprite(Object, "map/star", position.X, position.Y, Map.SignOrder))];
    }

    public void Init(int starCount, bool isBossMission)
    {
        Object.Active = starCount > 0;
        stars[1].Sprite = Assets.GetSprite(isBossMission ? "map/star-skull" : "map/star");

        for (int i = 0; i < stars.Length; i++)
        {
            stars[i].Visible = i < starCount;
            stars[i].Object.Scale = new Vector2(positions[i].Scale);
        }
    }

    /// <summary>Makes the stars pop up one after the other.</summary>
    public void Animate()
    {
        for (int i = 0; i < stars.Length; i++)
        {
            stars[i].Object.Scale = Vector2.Zero;
            stars[i].Object.TweenScale(positions[i].Scale, 0.35f).WithEase(Ease.OutBack, overshoot: 3).WithDelay(i * StarIntervalSeconds);
        }
    }
}
