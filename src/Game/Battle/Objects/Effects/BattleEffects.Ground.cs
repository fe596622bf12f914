namespace Skelmoor;

/// <summary>What lies on the road or burns there: stains, scorched ground, fires, frost.</summary>
public sealed partial class BattleEffects
{
    const float DecalSeconds = 5, DecalFadeSeconds = 2;

    /// <summary>What a body leaves.</summary>
    public void ShowStain(Vector3 at, int directionX)
    {
        if (IsShown)
            AddDecal("fxCommonBlood/stain", at, new Vector2(directionX * 0.9f, 0.9f), Color.White, DecalSeconds, DecalFadeSeconds);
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
}
