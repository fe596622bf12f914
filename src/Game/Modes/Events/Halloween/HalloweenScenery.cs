namespace Skelmoor;

/// <summary>The scenery of the Halloween event: different trees and braziers for each wave, a darkening night, and bats.</summary>
sealed class HalloweenScenery
{
    const float Left = -384, Width = 768;
    const int Trees = 8, BarrelSlots = 30, SmallObjectMinDistance = 25;
    const float NightPerWave = 0.01f;

    readonly BattleStage stage;
    readonly SpriteRenderer night;
    SceneObject? verge;

    public HalloweenScenery(BattleStage stage)
    {
        this.stage = stage;
        var veil =
            new SceneObject("night", stage.Object) { Position = new Vector3(0, BackgroundManager.EyeHeight, -300), Scale = new(100, 16) };
        night = veil.Add(new SpriteRenderer { Sprite = Assets.GetSprite("halloween/nightOverlay") });
    }

    public void Randomize(int wave)
    {
        night.Tint = Color.White.WithAlpha(Math.Min(1, wave * NightPerWave));
        verge?.Destroy();
        verge = stage.Background.Verge("trees");
        for (float x = 0; x < Width;)
        {
            x += Luck.Shared.Next(30);
            x += Place($"bgtrees_{Luck.Shared.Next(Trees) + 1}", new Vector3(x, 0, 0)).Size.X;
        }
        int start = Luck.Shared.Next(SmallObjectMinDistance);
        HashSet<int> taken = [];
        for (float chance = 0.8f; Luck.Shared.NextSingle() < chance; chance -= 0.1f)
        {
            int slot = Luck.Shared.Next(BarrelSlots);
            var at = new Vector3(start + slot * SmallObjectMinDistance, Luck.Shared.Next(-5, 5), -1);
            if (taken.Add(slot))
                PlaceBarrel(Luck.Shared.Next(2) == 0 ? "blue" : "red", at);
        }
    }

    Sprite Place(string name, Vector3 at)
    {
        var picture = Assets.RequireSprite("halloween/" + name);
        new SceneObject(name, verge) { Position = at with { X = Left + at.X } }.Add(new SpriteRenderer { Sprite = picture });
        return picture;
    }

    /// <summary>Adds a barrel with a fire that keeps burning while the battle is paused.</summary>
    void PlaceBarrel(string color, Vector3 at)
    {
        const float rim = 25, behind = 0.5f;
        Place("burningBarrel_" + color, at);
        var flame = new SceneObject("flame", verge) { Position = new Vector3(Left + at.X, at.Y + rim, at.Z + behind),
            Scale = new Vector2(1.1f, 0.85f) };
        flame.Add(new SpriteRenderer { Sprite = Assets.GetSprite("halloween/barrelFlame_" + color) });
        flame.TweenScale(new Vector2(0.9f, 1.2f), 0.18f + 0.08f * Luck.Shared.NextSingle())
            .Eased(Ease.InOutSine).BackAndForth().On(TweenClock.Unscaled);
    }

    /// <summary>Makes bats fly in from beyond the right edge of the screen.</summary>
    public void LetBatsFly()
    {
        var eye = stage.Camera.Object.WorldPosition;
        float edge = eye.X + Screen.Width / 2f / stage.Camera.Zoom + 20;
        for (int left = Luck.Shared.Next(7, 12); left > 0; left--)
            Crow.Make(stage.Object, new Vector3(edge + Luck.Shared.Next(50), eye.Y + Luck.Shared.Next(-20, 140), 0), "bat", "Idle");
    }
}
