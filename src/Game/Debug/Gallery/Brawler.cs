/*
 * Runs one fighter of the gallery's crowd as a single routine that lasts from his creation to the
 * removal of his body. CoLive picks a foe, finishes one action (rest, shoot, strike or approach)
 * and then decides anew, until health is used up and CoDie takes over. Damage comes from outside
 * the routine: the foe's clip event calls StrikeFoe, which calls Suffer here, and the running
 * action notices the death at its next check. Crowd finds the foes, keeps positions on the road
 * and reads Attackers to spread the fighters out.
 */
using Skelmoor.Skedra;
using static Skelmoor.ClipData;

namespace Skelmoor.Debugging;

/// <summary>One of the crowd: he looks for the nearest foe, walks there, strikes or shoots, and falls.</summary>
sealed class Brawler : Component
{
    const float Reach = 24;
    const float SameDepth = 7;

    /// <summary>Farther away from his foe everybody keeps to a depth of his own, or all would walk in one row.</summary>
    const float NearFoe = 50;

    const float CorpseSeconds = 2.5f;
    const float FadeSeconds = 1;

    /// <summary>Units a second for each point of speed in the roster.</summary>
    const float Pace = 5;

    static readonly Color hitBlink = Color.White.WithAlpha(0.75f);

    Animator animator = null!;
    FigureRenderer picture = null!;
    /// <summary>
    /// Set only through FaceFoe, or the foe's count of attackers would no longer match.
    /// </summary>
    Brawler? foe;
    /// <summary>
    /// The animator's event is subscribed once, and CoPlay swaps the action behind it for each
    /// clip.
    /// </summary>
    Action? onClipEvent;
    float health;
    float ownDepth;
    int shots;

    public required Crowd Crowd { get; init; }
    public required BrawlerKind Kind { get; init; }

    /// <summary>How he appears: stepping off the bus, rising where somebody fell, or just walking in.</summary>
    public int? Entrance { get; init; }

    /// <summary>
    /// False until OnCreate has filled in the health.
    /// </summary>
    public bool IsAlive => health > 0;

    /// <summary>How many face him now.</summary>
    public int Attackers { get; private set; }

    protected override void OnCreate()
    {
        health = Kind.Health;
        ownDepth = Crowd.AnyDepth();
        animator = Object.Add(new Animator { Updating = Updating.FixedStep, Figure = Figures.Get(Kind.Type) });
        animator.Event += () => onClipEvent?.Invoke();
        animator.SetFloat(HashMovePPS, Kind.Speed * Pace);
        picture = Object.Add<FigureRenderer>();
        Face(Kind.IsLiving ? 1 : -1);
        // Walk covers the time of one fixed step per call, so the routine has to run in that
        // segment.
        this.RunRoutineOnSceneObject(CoLive(), Segment.FixedStep);
    }

    void Face(float side) => Object.Scale = new Vector2(side < 0 ? -1 : 1, 1);

    IEnumerator<float> CoLive()
    {
        if (Entrance is { } entrance && animator.HasState(entrance))
            yield return Timing.WaitFor(CoPlay(entrance));
        while (IsAlive)
        {
            // The search still counts this fighter among his present foe's attackers, because
            // FaceFoe releases that foe only afterwards.
            FaceFoe(Crowd.NearestFoe(this));
            if (foe == null)
                yield return Timing.WaitFor(CoRest());
            else if (CanShoot(foe))
                yield return Timing.WaitFor(CoShoot());
            else if (Reaches(foe))
                yield return Timing.WaitFor(CoPlay(HashMelee, StrikeFoe));
            else
                yield return Timing.WaitFor(CoApproach());
        }
        yield return Timing.WaitFor(CoDie());
    }

    void FaceFoe(Brawler? next)
    {
        if (foe != null)
            foe.Attackers--;
        foe = next;
        if (foe != null)
            foe.Attackers++;
    }

    IEnumerator<float> CoPlay(int state, Action? atEvent = null)
    {
        if (foe != null)
            Face(foe.Object.Position.X - Object.Position.X);
        onClipEvent = atEvent;
        animator.Play(state);
        // Death cuts every clip short but the death clip itself, which starts when he is no longer
        // alive.
        while (animator.State == state && animator.NormalizedTime < 1 && (IsAlive || state == HashDeath))
            yield return Timing.WaitForFrame;
        onClipEvent = null;
    }

    IEnumerator<float> CoRest()
    {
        animator.Play(HashIdle);
        yield return Timing.WaitForSeconds(0.4f);
    }

    IEnumerator<float> CoApproach()
    {
        animator.Play(HashMove);
        double lookAgain = Clock.Fixed + 0.5;
        do
        {
            // CoLive comes here only with a foe, and nothing replaces him before the next
            // decision.
            Walk(foe!.Object.Position - Object.Position);
            yield return Timing.WaitForFrame;
        }
        while (IsAlive && foe.IsAlive && !Reaches(foe) && !CanShoot(foe) && Clock.Fixed < lookAgain);
    }

    void Walk(Vector3 way)
    {
        Face(way.X);
        float step = Kind.Speed * Pace * Clock.Step;
        float side = MathF.Abs(way.X) < NearFoe ? way.Z : ownDepth - Object.Position.Z;
        float aside = Math.Clamp(side, -step, step) * 0.6f;
        // He stops at 19.2 units, inside the reach of 24, and then only closes the gap in depth.
        float ahead = MathF.Abs(way.X) > Reach * 0.8f ? MathF.CopySign(step, way.X) : 0;
        Crowd.Place(Object, Object.Position.X + ahead, Object.Position.Z + aside);
    }

    bool Reaches(Brawler other)
    {
        var way = other.Object.Position - Object.Position;
        return MathF.Abs(way.X) <= Reach && MathF.Abs(way.Z) <= SameDepth;
    }

    /// <summary>
    /// Range counts along the road only. The farmer, with 90, shoots at 60 units, but strikes at 20
    /// if the depths differ by 7 at most.
    /// </summary>
    bool CanShoot(Brawler other) =>
        Kind.Range > 0 && Math.Abs(other.Object.Position.X - Object.Position.X) <= Kind.Range && !Reaches(other);

    IEnumerator<float> CoShoot()
    {
        // With a magazine of 2, the counter lets two turns fire, and the third only reloads.
        if (shots++ >= Kind.Magazine)
        {
            shots = 0;
            yield return Timing.WaitFor(CoPlay(HashReload));
        }
        else
        {
            yield return Timing.WaitFor(CoPlay(HashFire, StrikeFoe));
        }
    }

    void StrikeFoe()
    {
        // The foe may have fallen to somebody else since the clip began.
        if (foe is { IsAlive: true })
            foe.Suffer(Kind.Damage, Object.Scale.X);
    }

    void Suffer(float damage, float side)
    {
        health -= damage;
        // Leaving at once keeps the fallen from being chosen as a foe and frees his place for a
        // newcomer, while his body stays.
        if (!IsAlive)
            Crowd.Leave(this);
        picture.Mix = hitBlink;
        Crowd.Bleed(this, side);
        // Hits push a little, so that a fight never freezes into a row.
        Crowd.Place(Object, Object.Position.X + side * 2, Object.Position.Z);
        picture.TweenMix(hitBlink.WithAlpha(0), 0.2f);
    }

    IEnumerator<float> CoDie()
    {
        FaceFoe(null);
        yield return Timing.WaitFor(CoPlay(HashDeath));
        yield return Timing.WaitForSeconds(CorpseSeconds);
        if (Kind.RisesAs != null)
        {
            // The successor takes his place from this body, so it must still exist here.
            Crowd.Raise(this);
        }
        else
        {
            picture.Freeze();
            picture.TweenAlpha(0, FadeSeconds);
            yield return Timing.WaitForSeconds(FadeSeconds);
        }
        Object.Destroy();
    }
}
