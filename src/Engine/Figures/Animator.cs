using System.Diagnostics.CodeAnalysis;

namespace Skelmoor.Engine;

/// <summary>
/// On which clock an animator moves: with the frame, with the fixed step (all that decides a fight), by hand, or in a pause too.
/// </summary>
public enum Updating { Frame, FixedStep, ByHand, Unscaled }

/// <summary>
/// Plays the states of a figure and raises the events of their clips. It knows only time: a <see cref="FigureRenderer"/>
/// beside it poses and draws the figure. Switched off it keeps its state and moves by <see cref="Advance"/> alone.
/// </summary>
public sealed class Animator : Component
{
    /// <summary>The share of a play after which lent poses give way to its own. By then a dying body lies, whichever way it fell.</summary>
    const double LoanEnds = 0.64;

    static readonly CallList<Animator> all = new(it => it.StepAlone());
    static readonly int movePps = Hash("MovePPS");
    static readonly int speed = Hash("Speed");
    static readonly int speedMultiplier = Hash("SpeedMultiplier");
    static Updating stepping;

    Figure? figure;
    FigureState? state;
    double time;
    int homeState;

    /// <summary>If there is one, its poses are shown; see <see cref="PoseAs"/>.</summary>
    FigureState? lent;
    float tempo = 1;
    Pose? jointPose;
    float? unitsPerSecond;
    float speedParameter = 1;
    float multiplierParameter = 1;

    /// <summary>Raised at each moment that the clip marks: a blow, a shot, a drop.</summary>
    public event Action? Event;

    /// <summary>Raised when the picture won't change any more.</summary>
    public event Action? Freeze;

    public Updating Updating { get; set; }

    /// <summary>A factor on the speed. 0 holds the figure: its clip neither ends nor raises events.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>
    /// The figure that plays. It may change at any time, for another skin or a burning body; the new one starts with its default state.
    /// Throws when read while there is none.
    /// </summary>
    [AllowNull]
    public Figure Figure
    {
        get => figure ?? throw new InvalidOperationException($"'{Object.Name}' has no figure.");
        set
        {
            if (figure == value)
                return;
            figure = value;
            Start(figure?.Default, 0);
        }
    }

    public Figure? FigureOrNull => figure;

    /// <summary>Hash of the state that plays; 0 without a figure.</summary>
    public int State => state?.Hash ?? 0;

    /// <summary>How many times the state has played so far: 1 means played to the end, and loops count on from there.</summary>
    public float NormalizedTime => (float)time;

    /// <summary>Whether the state's clip repeats, all of it or its last part.</summary>
    public bool Repeats => state is { Clip.Repeats: true };

    /// <summary>The state whose poses are drawn: the one that plays, unless <see cref="PoseAs"/> chose another.</summary>
    internal FigureState? Posing => lent ?? state;

    /// <summary>The moment of <see cref="Posing"/> that is drawn, in plays.</summary>
    internal double PosingTime => tempo == 1 ? time : Math.Pow(Math.Clamp(time, 0, 1), tempo);

    /// <summary>Rises whenever another play begins.</summary>
    internal int Plays { get; private set; }

    /// <summary>Rises whenever the picture may have changed.</summary>
    internal int Changes { get; private set; }

    /// <summary>Rises whenever the next picture mustn't grow out of the last one.</summary>
    internal int Cuts { get; private set; }

    /// <summary>Seconds since the play began, however fast it runs.</summary>
    internal float SecondsPlayed { get; private set; }

    /// <summary>
    /// Returns where a part's joint is in the world, or null if the figure hasn't got the part. "flash" is the muzzle. Read from the clip
    /// alone, so that a fight goes the same way without a picture.
    /// </summary>
    public Vector2? JointOf(string bone)
    {
        if (figure == null || state == null)
            return null;
        int slot = figure.FindBone(bone);
        if (slot < 0)
            return null;
        if (jointPose?.Figure != figure)
            jointPose = new Pose(figure);
        jointPose.Take(state, time);
        var toObject = figure.Bones[slot].IsOnRoad ? jointPose.OnRoad : jointPose.Whole;
        return Vector2.Transform(jointPose.JointOf(slot), toObject * Object.World);
    }

    /// <summary>A stable number for the name of a state or parameter, the same in every build and on every machine.</summary>
    public static int Hash(string name) => StableHash.Of(name);

    public bool HasState(int hash) => figure != null && figure.HasState(hash);

    /// <summary>Starts a state, or starts it again if it is the one that plays.</summary>
    /// <param name="normalizedTime">from 0, the start, to 1, the end</param>
    public void Play(int hash, float normalizedTime = 0)
    {
        if (figure?.Find(hash) is { } wanted)
            Start(wanted, normalizedTime);
        else
            Log.Warning($"{Object}: no state {hash} in {figure?.Name ?? "no figure"} ({string.Join(", ", figure?.StateNames ?? [])})");
    }

    /// <summary>
    /// Plays the state now and whenever the object is switched on again: for figures whose states are different pictures.
    /// </summary>
    public void PlayAlways(int hash)
    {
        homeState = hash;
        Play(hash);
    }

    /// <summary>
    /// Changes how this play looks, so that many who do the same don't move in step. Its length and last pose stay. A clip with events
    /// isn't changed, because they must fit the picture.
    /// </summary>
    /// <param name="hash">a state whose poses are drawn for most of the play; a state that the figure lacks changes none</param>
    /// <param name="tempo">below 1 hurries at first, above 1 hesitates</param>
    public void PoseAs(int hash, float tempo)
    {
        if (state == null || state.Clip.NextEvent(-1, 0, 1) >= 0)
            return;
        lent = Figure.Find(hash);
        this.tempo = tempo;
    }

    void ReturnToOwnPoses()
    {
        lent = null;
        // As if a new play began, so that the renderer blends from the lent pose to the clip's own.
        SecondsPlayed = 0;
        Plays++;
    }

    /// <summary>
    /// Shows the next pose at once, without blending it with the last one. For when the object was put where a clip had carried its
    /// picture: blending would show a jerk.
    /// </summary>
    public void SkipBlending()
    {
        Cuts++;
        Changes++;
    }

    /// <summary>Starts a state as it is after that many seconds.</summary>
    public void PlayFrom(int hash, float seconds)
    {
        float length = figure?.SecondsOf(hash) ?? 0;
        Play(hash, length > 0 ? seconds / length : 0);
    }

    void Start(FigureState? wanted, double from)
    {
        state = wanted;
        time = from;
        lent = null;
        tempo = 1;
        SecondsPlayed = 0;
        Plays++;
        Changes++;
    }

    /// <summary>
    /// Sets a parameter: "MovePPS", the units a second to which walking keeps pace, or "Speed" and "SpeedMultiplier", which are factors on
    /// the speed.
    /// </summary>
    public void SetFloat(int hash, float value)
    {
        if (hash == movePps)
            unitsPerSecond = value;
        else if (hash == speed)
            speedParameter = value;
        else if (hash == speedMultiplier)
            multiplierParameter = value;
    }

    /// <summary>
    /// Lets the state play on and raises the events that it passes. A state that a handler starts waits for the next call.
    /// </summary>
    public void Advance(float seconds)
    {
        if (state == null || seconds <= 0)
            return;
        double from = time;
        time += seconds * PlaysPerSecond(state);
        SecondsPlayed += seconds;
        Changes++;
        if (lent != null && PosingTime >= LoanEnds)
            ReturnToOwnPoses();
        RaiseEvents(state.Clip, from, time);
    }

    float PlaysPerSecond(FigureState playing)
    {
        float factor = MathF.Max(0, Speed * speedParameter * multiplierParameter);
        float stride = playing.Clip.Stride * Figure.Leg * Figure.Scale;
        if (stride > 0 && unitsPerSecond is { } pace)
            return factor * pace / stride;
        return factor / playing.Seconds;
    }

    void RaiseEvents(Clip clip, double from, double to)
    {
        int play = Plays;
        int number = -1;
        while (play == Plays)
        {
            number = clip.NextEvent(number, from, to);
            if (number < 0)
                return;
            var handler = clip.IsFreeze(number) ? Freeze : Event;
            if (handler != null)
                Log.Guard(handler);
        }
    }

    internal override void OnEnlist() => all.Add(this, this);

    protected override void OnDisable()
    {
        // A figure whose object is switched off starts again with its usual state; the animator's own switch only holds it.
        if (Enabled)
            Start(figure?.Find(homeState) ?? figure?.Default, 0);
    }

    void StepAlone()
    {
        if (Updating != stepping)
            return;
        float seconds = stepping switch
        {
            Updating.FixedStep => Clock.Step,
            Updating.Unscaled => Clock.UnscaledDelta,
            _ => Clock.Delta,
        };
        Advance(seconds);
    }

    internal static void StepAll(Updating updating)
    {
        stepping = updating;
        all.Run();
    }
}
