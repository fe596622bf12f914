/*
 * Dresses up the last boss's fight without doing any damage. When he dies, he adds the explosions
 * component to an object at his position and calls PlayExplosions, which works through the blast
 * table round by round. The eggs must exist before BattleStart is raised, because only then do
 * they look for the boss and subscribe to his strikes; each counts them for itself.
 */
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Two rounds of explosions over the body of the last boss as he sinks.</summary>
public sealed class FxCephalopodaDeathExplosions : Component
{
    const int BlastsPerRound = 4;

    // x, y and size of each explosion
    static readonly BlastChain.Blast[] blasts =
    [
        new(85, 100, 1.1f), new(95, 75, 0.9f), new(15, 110, 1), new(15, 20, 1.2f),
        new(65, 130, 1), new(60, 45, 1.4f), new(15, 85, 1), new(10, 55, 1.6f),
    ];

    public void PlayExplosions() => this.RunRoutineOnSceneObject(DeathExplosions());

    IEnumerator<float> DeathExplosions()
    {
        var audioSource = Object.Add(new AudioSource { Group = SoundManager.MasterSoundGroup });
        // Chunk keeps the table's order, so the first four entries make the first round. The
        // second starts when CoExplode has ended.
        foreach (var round in blasts.Chunk(BlastsPerRound))
        {
            SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayBaseExplosion(audioSource));
            yield return Timing.WaitFor(BlastChain.CoExplode(Object.Position.X, round, onBlast: (_, _) => { }));
        }
    }
}

/// <summary>The last boss's eggs at the roadside. They glow from his second ultimate strike on, because the third is the last.</summary>
public sealed class FxCephalopodaEggs : Component
{
    static readonly int hashResting = ClipData.Hash("Egg0"), hashRipe = ClipData.Hash("Egg1");

    static readonly Vector3[] positions = [new(40, 46, 96), new(-120, 46, 96)];

    Animator eggAnimator = null!;
    int ultsCount;

    public static void AddTo(SceneObject stage)
    {
        foreach (var position in positions)
            new SceneObject("eggs", stage) { Position = position }.Add<FxCephalopodaEggs>();
    }

    protected override void OnCreate()
    {
        eggAnimator = Object.Add(new Animator { Figure = Figures.Get("fxCephalopodaEggs") });
        Object.Add<FigureRenderer>();
        eggAnimator.Play(hashResting, normalizedTime: GameRandom.Shared.NextSingle());
        Events.Instance.BattleStart += OnBattleStart;
    }

    /// <summary>
    /// The event would otherwise go on calling eggs that are already destroyed.
    /// </summary>
    protected override void OnDestroy() => Events.Instance.BattleStart -= OnBattleStart;

    void OnBattleStart(int missionId)
    {
        // Null if no such boss is on the right side; the eggs then stay in their resting clip.
        var boss = GameController.Instance.UnitRegister.RightUnits.OfType<CephalopodaBehaviour>().FirstOrDefault();
        boss?.UltimateStrike += OnUltimateStrike;
    }

    void OnUltimateStrike()
    {
        ultsCount++;
        if (ultsCount > 1)
            eggAnimator.Play(hashRipe);
    }
}
