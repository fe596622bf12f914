/*
 * Builds the picture and a tap button that starts out switched off. SetExplodable sets both the
 * button and the flag that Explode checks, so its callers decide when a tap counts. Explode
 * disarms the pumpkin, starts the clip, spawns the blast for the left team and raises Exploded,
 * while the object itself stays until the clip raises its event.
 */
namespace Skelmoor;

/// <summary>A pumpkin on the road. Once the wave has begun, a tap blows it up and hurts the units around it.</summary>
public sealed class ExplodingPumpkin : Component
{
    const float TapSize = 44;

    Animator animator = null!;
    SceneObject? button;
    bool isExplodable;

    public event Action<ExplodingPumpkin> Exploded = delegate { };

    public static ExplodingPumpkin Create(SceneObject parent, Vector3 position) =>
        new SceneObject("pumpkin", parent) { Position = position }.Add<ExplodingPumpkin>();

    protected override void OnCreate()
    {
        var container = new SceneObject("sprites", Object);
        container.Add<ApplySpriteOffsetY>();
        animator = container.Add(new Animator { Figure = Figures.Get(nameof(ExplodingPumpkin)), UpdateMode = UpdateMode.FixedStep });
        animator.Play(ClipData.Hash("Idle"));
        container.Add<FigureRenderer>();
        button = TapArea.AddButtonTo(container, TapSize, Explode);
        SetExplodable(false);
    }

    public void SetExplodable(bool value)
    {
        isExplodable = value;
        button?.Active = value;
    }

    public void Explode()
    {
        if (!isExplodable)
            return;

        // Comes first, so that another tap during the clip can't spawn a second blast.
        SetExplodable(false);
        // Subscribed only now, so that an event in the idle clip can't remove the pumpkin.
        animator.Event += Object.Destroy;
        animator.Play(ClipData.HashExplosion);

        var battle = GameController.Instance;
        var options = new Spawner.Options(CreatureType.None, x: 0, z: 0, level: 0);
        var cause = new Spawner.SpawnInfo { Spawner = battle.LeftTeam.Spawner, Options = options };
        battle.AoeTemplates.Spawn(Aoe.Template.PumpkinExplosion, Object.WorldPosition, cause);
        SoundManager.TryPlayAt<SoundsBattle>(Object.WorldPosition, it => it.BarrelExplosion());
        Exploded(this);
    }
}
