namespace Skelmoor;

/// <summary>The scenery of the Halloween event: different trees and burning barrels for each wave, a darkening night, and bats.</summary>
sealed class HalloweenBackgroundRandomizer
{
    const float Left = -384, Width = 768;
    const int TreeSpriteCount = 8, BarrelSlotCount = 30, SmallObjectMinDistance = 25;
    const float DarknessPerWave = 0.01f;

    readonly BattleStage stage;
    readonly SpriteRenderer nightOverlay;

    /// <summary>Holds the trees and barrels of the current wave.</summary>
    SceneObject? roadsideLayer;

    public HalloweenBackgroundRandomizer(BattleStage stage)
    {
        this.stage = stage;
        var overlayObject = new SceneObject("night", stage.Object)
        {
            Position = new Vector3(0, BackgroundManager.CameraHeight, -300),
            Scale = new(100, 16),
        };
        nightOverlay = overlayObject.Add(new SpriteRenderer { Sprite = Assets.GetSprite("halloween/nightOverlay") });
    }

    public void Randomize(int wave)
    {
        nightOverlay.Tint = Color.White.WithAlpha(Math.Min(1, wave * DarknessPerWave));
        roadsideLayer?.Destroy();
        roadsideLayer = stage.Background.AddRoadsideLayer("trees");

        for (float x = 0; x < Width;)
        {
            x += GameRandom.Shared.Next(30);
            string name = $"bgtrees_{GameRandom.Shared.Next(TreeSpriteCount) + 1}";
            var tree = AddSprite(name, new Vector3(x, 0, 0));
            x += tree.Size.X;
        }

        int start = GameRandom.Shared.Next(SmallObjectMinDistance);
        HashSet<int> takenSlots = [];
        // Each barrel makes another one less likely.
        for (float chance = 0.8f; GameRandom.Shared.NextSingle() < chance; chance -= 0.1f)
        {
            int slot = GameRandom.Shared.Next(BarrelSlotCount);
            var position = new Vector3(start + slot * SmallObjectMinDistance, GameRandom.Shared.Next(-5, 5), -1);
            if (takenSlots.Add(slot))
                AddBarrel(GameRandom.Shared.Next(2) == 0 ? "blue" : "red", position);
        }
    }

    Sprite AddSprite(string name, Vector3 position)
    {
        var picture = Assets.RequireSprite("halloween/" + name);
        var item = new SceneObject(name, roadsideLayer) { Position = position with { X = Left + position.X } };
        item.Add(new SpriteRenderer { Sprite = picture });
        return picture;
    }

    /// <summary>Adds a barrel with a fire that keeps burning while the battle is paused.</summary>
    void AddBarrel(string color, Vector3 position)
    {
        const float rimHeight = 25, flameOffsetZ = 0.5f;
        AddSprite("burningBarrel_" + color, position);

        var flame = new SceneObject("flame", roadsideLayer)
        {
            Position = new Vector3(Left + position.X, position.Y + rimHeight, position.Z + flameOffsetZ),
            Scale = new Vector2(1.1f, 0.85f),
        };
        flame.Add(new SpriteRenderer { Sprite = Assets.GetSprite("halloween/barrelFlame_" + color) });
        flame.TweenScale(new Vector2(0.9f, 1.2f), 0.18f + 0.08f * GameRandom.Shared.NextSingle())
            .WithEase(Ease.InOutSine).WithYoyo().On(TweenClock.Unscaled);
    }

    /// <summary>Makes bats fly in from beyond the right edge of the screen.</summary>
    public void SpawnBats()
    {
        var center = stage.Camera.Object.WorldPosition;
        float edge = center.X + Screen.Width / 2f / stage.Camera.Zoom + 20;
        for (int batsLeft = GameRandom.Shared.Next(7, 12); batsLeft > 0; batsLeft--)
        {
            var start = new Vector3(edge + GameRandom.Shared.Next(50), center.Y + GameRandom.Shared.Next(-20, 140), 0);
            Crow.Create(stage.Object, start, "bat", "Idle");
        }
    }
}
