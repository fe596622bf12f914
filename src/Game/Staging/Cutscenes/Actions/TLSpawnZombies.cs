namespace Skelmoor;

/// <summary>A procession of zombies that only walk to the right: one of each kind, one after another.</summary>
/// <param name="walkersParent">the parent of all walkers</param>
/// <param name="delay">seconds between two of them</param>
public sealed class TLSpawnZombies(IReadOnlyList<CreatureType> kinds, SceneObject walkersParent, float delay) : Component, IFrameHandler
{
    public const float StartX = -400;

    /// <summary>Units per second for each point of a creature's speed.</summary>
    const float SpeedFactor = 5;

    /// <summary>The distance between neighbours across the road, so that each is visible.</summary>
    const float DepthStep = 37;

    /// <summary>The minimum distance between neighbours along the road.</summary>
    const float MinSpacing = 26;

    readonly List<(SceneObject Object, float Speed)> entities = [];
    double nextSpawnTime;

    public void OnFrame()
    {
        bool hasRoom = entities.Count == 0 || entities[^1].Object.Position.X - StartX >= MinSpacing;
        if (entities.Count < kinds.Count && Clock.Scaled >= nextSpawnTime && hasRoom)
            Spawn(kinds[entities.Count]);

        foreach (var (walker, speed) in entities)
            walker.Position += new Vector3(speed * Clock.DeltaTime, 0, 0);
    }

    void Spawn(CreatureType kind)
    {
        nextSpawnTime = Clock.Scaled + delay;

        float speed = UnitsManager.GetTemplate(kind).MoveSpeedVisual * SpeedFactor;
        // Nobody catches up with the zombie in front.
        if (entities.Count > 0)
            speed = Math.Min(speed, entities[^1].Speed);

        float z = entities.Count * DepthStep % GameController.RoadMaxZ;
        var walker = new SceneObject($"{kind}", walkersParent) { Position = new Vector3(StartX, ApplySpriteOffsetY.Get(z), z) };
        var animator = walker.Add(new Animator { Figure = Figures.Get($"{kind}") });
        animator.SetFloat(ClipData.HashMovePPS, speed);
        animator.Play(ClipData.HashMove);
        walker.Add<FigureRenderer>();
        entities.Add((walker, speed));
    }
}
