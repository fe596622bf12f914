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
    /// <summary>The share of a death clip after which the falling body lies, whichever way it fell.</summary>
    const double LoanEnds = 0.64;

    static readonly CallList<Animator> all = new(it => it.StepAlone());
    static readonly int movePps = Hash("MovePPS");
    static readonly int speed = Hash("Speed");
    static readonly int speedMultiplier = Hash("SpeedMultiplier");
    static Updating stepping;

    Figure? figure;
    FigureState? state;
    int home;
    double time;
    FigureState? lent;
    float tempo = 1;
    Pose? measure;
    float? unitsPerSecond;
    float speedParameter = 1;
    float multiplierParameter = 1;

    /// <summary>A blow, a shot, a drop: the moment that the clip marks.</summary>
    public event Action? Event;

    /// <summary>The picture is final from here on.</summary>
    public event Action? Freeze;

    public Updating Updating { get; set; }

    /// <summary>0 holds the figure: its clip neither ends nor raises events.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>
    /// May change at any time, for another skin or a burning body; the new figure starts with its default state. Throws when read while
    /// there is none.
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

    /// <summary>Plays of the state so far, never cut off: 1 and more means played to the end, and loops run on past it.</summary>
    public float NormalizedTime => (float)time;

    /// <summary>The state goes on by itself when its clip has been played.</summary>
    public bool Repeats => state is { Clip.Repeats: true };

    /// <summary>What is drawn: the state that plays, unless <see cref="PoseAs"/> has lent it another one's poses.</summary>
    internal FigureState? Posing => lent ?? state;
    internal double PosingTime => tempo == 1 ? time : Math.Pow(Math.Clamp(time, 0, 1), tempo);

    /// <summary>Rises whenever another play begins.</summary>
    internal int Plays { get; private set; }

    /// <summary>Rises whenever the picture may have changed.</summary>
    internal int Changes { get; private set; }

    /// <summary>Rises whenever the next picture mustn't grow out of the last one.</summary>
    internal int Cuts { get; private set; }

    /// <summary>Since the play began, however fast it runs.</summary>
    internal float SecondsPlayed { get; private set; }

    /// <summary>
    /// Where a part's joint is in the world; that of "flash" is the muzzle. Read from the clip alone, so that a fight goes
    /// the same way without a picture. None if the figure hasn't got the part.
    /// </summary>
    public Vector2? JointOf(string bone) => Measure(bone) is { } slot ? ToWorld(slot, measure!.JointOf(slot)) : null;

    int? Measure(string bone)
    {
        if (state == null || figure!.FindBone(bone) is not (>= 0 and var slot))
            return null;
        if (measure?.Figure != figure)
            measure = new Pose(figure);
        measure.Take(state, time);
        return slot;
    }

    Vector2 ToWorld(int slot, Vector2 point)
    {
        var place = figure!.Bones[slot].IsOnRoad ? measure!.OnRoad : measure!.Whole;
        return Vector2.Transform(point, place * Object.World);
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
        home = hash;
        Play(hash);
    }

    /// <summary>
    /// Changes how this play looks, so that many who do the same don't move in step. It takes as long as before and ends in the same pose.
    /// One whose clip marks moments stays as it is, for what happens then must fit the picture.
    /// </summary>
    /// <param name="hash">a state whose poses are drawn for most of the play; one that the figure lacks leaves its own</param>
    /// <param name="tempo">below 1 hurries at first, above 1 hesitates</param>
    public void PoseAs(int hash, float tempo)
    {
        if (state == null || state.Clip.NextEvent(-1, 0, 1) >= 0)
            return;
        lent = figure!.Find(hash);
        this.tempo = tempo;
    }

    /// <summary>The renderer leads over from the lent pose to the clip's own.</summary>
    void EndLoan()
    {
        lent = null;
        SecondsPlayed = 0;
        Plays++;
    }

    /// <summary>For when the object has been put where a clip had carried its picture: mixing the poses would show a jerk.</summary>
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
        (lent, tempo) = (null, 1);
        SecondsPlayed = 0;
        Plays++;
        Changes++;
    }

    /// <summary>
    /// "MovePPS": units a second, to which walking keeps pace. "Speed" and "SpeedMultiplier": factors on the speed.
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
            EndLoan();
        RaiseEvents(state.Clip, from, time);
    }

    float PlaysPerSecond(FigureState playing)
    {
        float factor = MathF.Max(0, Speed * speedParameter * multiplierParameter);
        float stride = playing.Clip.Stride * figure!.Leg * figure.Scale;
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
            if ((clip.IsFreeze(number) ? Freeze : Event) is { } handler)
                Log.Guard(handler);
        }
    }

    internal override void OnEnlist() => all.Add(this, this);

    /// <summary>An object that is switched off starts anew; the animator's own switch only holds it.</summary>
    protected override void OnDisable()
    {
        if (Enabled)
            Start(figure?.Find(home) ?? figure?.Default, 0);
    }

    void StepAlone()
    {
        if (Updating == stepping)
            Advance(stepping switch { Updating.FixedStep => Clock.Step, Updating.Unscaled => Clock.UnscaledDelta, _ => Clock.Delta });
    }

    internal static void StepAll(Updating updating)
    {
        stepping = updating;
        all.Run();
    }
}
