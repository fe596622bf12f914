namespace Skelmoor;

/// <summary>What lies on the road or burns there: stains, scorched ground, fires, frost.</summary>
public sealed partial class BattleEffects
{
    const float DecalSeconds = 5, DecalFadeSeconds = 2;

    static readonly Color scorched = new(0.12f, 0.1f, 0.12f, 0.55f);
    static readonly Color frozen = new(0.75f, 0.92f, 1, 0.6f);

    /// <summary>What a body leaves.</summary>
    public void ShowStain(Vector3 at, int directionX)
    {
        if (IsShown)
            AddDecal("fxCommonBlood/stain", at, new Vector2(directionX * 0.9f, 0.9f), Color.White, DecalSeconds, DecalFadeSeconds);
    }

    /// <summary>The road is black where something went off.</summary>
    public void ShowCrack(Vector3 at, Vector2 halfSize) => AddSpot(at, halfSize, scorched, DecalSeconds, DecalFadeSeconds);

    void AddSpot(Vector3 at, Vector2 halfSize, Color color, float visible, float fades)
    {
        if (Assets.GetSprite("bus/shadow") is not { } spot)
            return;
        // The area is as deep as it is high on the slanted road.
        var size = new Vector2(halfSize.X * 2.4f, halfSize.Y * 1.4f) / spot.Size;
        AddDecal(spot.Name, at, size, color, visible, fades);
    }

    void AddDecal(string sprite, Vector3 at, Vector2 scale, Color tint, float visible, float fades)
    {
        var place = new SceneObject("decal", EffectsParent) { Position = OnScreen(at, 0, 0, 0), Scale = scale };
        place.Add(new SpriteRenderer { Sprite = Assets.GetSprite(sprite), Tint = tint });
        place.Add(new FxDecal { DurationVisible = visible, DurationHiding = fades });
        StackedEffects.Push(place);
    }

    /// <summary>Small fires all over an area, until it is gone.</summary>
    public void ShowFires(AoeObject area, int count)
    {
        for (int i = 0; i < count; i++)
        {
            float x = Draw(new Spread(area.Left, area.Right)), z = Draw(new Spread(area.Front, area.Back));
            var fire = CarDamageEffects.Fire.Make(area.Object);
            fire.WorldPosition = new Vector3(x, ApplySpriteOffsetY.Get(z), z);
            fire.Scale = new Vector2(Draw(new Spread(0.35f, 0.6f)));
        }
    }

    public void ShowFrost(AoeObject area) => AddSpot(area.XYZ, area.Template.HalfSize, frozen, FrostSeconds, FrostFadeSeconds);

    const float FrostSeconds = 6, FrostFadeSeconds = 3;

    public void ShowSnow(AoeObject area)
    {
        var at = area.XYZ;
        var size = area.Template.HalfSize;
        var snow = MakeSparkles(area.Object, "snow", new Vector3(0, ApplySpriteOffsetY.Get(at.Z) + 20, 0), "ui/glow", frozen, size * 2, 0.06f);
        snow.VelocityY = new Spread(-22, -10);
        snow.Rate = 24;
        snow.Play();
    }
}
