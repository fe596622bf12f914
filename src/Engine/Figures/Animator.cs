using System.Diagnostics.CodeAnalysis;

namespace Skelmoor.Engine;

/// <summary>
/// The clock that an animator follows: the frame, the fixed step (for everything that affects a fight), manual updates, or unscaled time,
/// which continues during a pause.
/// </summary>
public enum UpdateMode { Frame, FixedStep, Manual, Unscaled }

/// <summary>
/// Plays the states of a figure and raises the events of their clips. It only keeps time: a <see cref="FigureRenderer"/> on the same
/// object poses and draws the figure. While disabled, it keeps its state and only moves through <see cref="Advance"/>.
/// </summary>
public sealed class Animator : Component
{
    /// <summary>
    /// The share of a play after which borrowed poses blend back to the state's own. By then a dying body is on the ground.
    /// </summary>
    const double BorrowedPoseEnd = 0.64;

    static readonly CallList<Animator> all = new(it => it.StepIfDue());
    static readonly int movePps = Hash("MovePPS");
    static readonly int speed = Hash("Speed");
    static readonly int speedMultiplier = Hash("SpeedMultiplier");

    /// <summary>The clock whose animators are moving now; see <see cref="StepAll"/>.</summary>
    static UpdateMode steppedMode;

    Figure? figure;
    FigureState? state;

    /// <summary>The time in the state, in plays: 1 is the end of the first one.</summary>
    double time;

    /// <summary>Hash of the state that <see cref="PlayByDefault"/> chose; 0 for the figure's own default.</summary>
    int defaultState;

    /// <summary>The state whose poses are shown instead, or null; see <see cref="BorrowPoses"/>.</summary>
    FigureState? borrowedState;

    /// <summary>See <see cref="BorrowPoses"/>; 1 shows the clip at its own pace.</summary>
    float timeExponent = 1;

    /// <summary>Used only by <see cref="FindJointPosition"/>; the drawn pose is the renderer's.</summary>
    Pose? jointPose;

    // The parameters that SetFloat sets.
    float? unitsPerSecond;
    float speedParameter = 1;
    float multiplierParameter = 1;

    /// <summary>Raised at each moment marked in the clip: a blow, a shot, a drop.</summary>
    public event Action? Event;

    /// <summary>Raised when the picture won't change any more.</summary>
    public event Action? Freeze;

    public UpdateMode UpdateMode { get; set; }

    /// <summary>Speed factor. At 0 the clip is frozen: it doesn't end or raise events.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>
    /// The figure being played. Changing it, for example to another skin or a burning body, starts the new figure's default state. Throws
    /// when read while there is none.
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
            Start(figure?.Default, from: 0);
        }
    }

    public Figure? FigureOrNull => figure;

    /// <summary>Hash of the current state; 0 without a figure.</summary>
    public int State => state?.Hash ?? 0;

    /// <summary>Number of times the state has played so far: 1 is the end of the first play, and loops continue from there.</summary>
    public float NormalizedTime => (float)time;

    /// <summary>Whether the state's clip loops, as a whole or in its last part.</summary>
    public bool Loops => state is { Clip.Loops: true };

    /// <summary>The state whose poses are drawn: the current one, unless <see cref="BorrowPoses"/> chose another.</summary>
    internal FigureState? PoseState => borrowedState ?? state;

    /// <summary>The time in <see cref="PoseState"/> that is drawn, in plays.</summary>
    internal double PoseTime => timeExponent == 1 ? time : Math.Pow(Math.Clamp(time, 0, 1), timeExponent);

    /// <summary>Incremented whenever a new play begins.</summary>
    internal int PlayCount { get; private set; }

    /// <summary>Incremented whenever the picture may have changed.</summary>
    internal int ChangeCount { get; private set; }

    /// <summary>Incremented whenever the next pose mustn't be blended with the last one.</summary>
    internal int BlendSkipCount { get; private set; }

    /// <summary>Seconds since the play began, regardless of its speed.</summary>
    internal float SecondsPlayed { get; private set; }

    /// <summary>
    /// Returns the world position of a part's joint, or null if the figure doesn't have the part. "flash" is the muzzle. Calculated from
    /// the clip alone, so that fights don't depend on drawing.
    /// </summary>
    public Vector2? FindJointPosition(string bone)
    {
        if (figure == null || state == null)
            return null;

        int slot = figure.FindBone(bone);
        if (slot < 0)
            return null;

        if (jointPose?.Figure != figure)
            jointPose = new Pose(figure);

        jointPose.Calculate(state, time);

        var toObject = figure.Bones[slot].IsOnRoad ? jointPose.RoadToObject : jointPose.ToObject;
        return Vector2.Transform(jointPose.GetJointPosition(slot), toObject * Object.World);
    }

    /// <summary>Returns the hash of a state's or parameter's name, which is the same in every build and on every machine.</summary>
    public static int Hash(string name) => StableHash.Compute(name);

    public bool HasState(int hash) => figure != null && figure.HasState(hash);

    /// <summary>Starts a state, or restarts it if it is already playing.</summary>
    /// <param name="normalizedTime">start time, from 0 to 1</param>
    public void Play(int hash, float normalizedTime = 0)
    {
        if (figure?.FindState(hash) is { } newState)
        {
            Start(newState, normalizedTime);
            return;
        }

        string figureName = figure?.Name ?? "no figure";
        string knownStates = string.Join(", ", figure?.StateNames ?? []);
        Log.Warning($"{Object}: no state {hash} in {figureName} ({knownStates})");
    }

    /// <summary>Plays the state now and whenever the object is reactivated, for figures whose states are different pictures.</summary>
    public void PlayByDefault(int hash)
    {
        defaultState = hash;
        Play(hash);
    }

    /// <summary>
    /// Varies how the current play looks, so that units doing the same thing don't move in step. Its length and last pose stay the same.
    /// Does nothing if the clip has events, because they must match the picture.
    /// </summary>
    /// <param name="hash">the state whose poses are shown for most of the play; ignored if the figure doesn't have it</param>
    /// <param name="timeExponent">below 1 starts faster, above 1 starts slower</param>
    public void BorrowPoses(int hash, float timeExponent)
    {
        if (state == null)
            return;

        bool hasEvents = state.Clip.NextEvent(previousNumber: -1, from: 0, to: 1) >= 0;
        if (hasEvents)
            return;

        borrowedState = Figure.FindState(hash);
        this.timeExponent = timeExponent;
    }

    void EndBorrowedPose()
    {
        borrowedState = null;
        // Act as if a new play began, so that the renderer blends from the borrowed pose to the clip's own.
        SecondsPlayed = 0;
        PlayCount++;
    }

    /// <summary>
    /// Shows the next pose without blending. Needed when the object is moved to where a clip had carried its picture, because blending
    /// would make the picture jump.
    /// </summary>
    public void SkipBlending()
    {
        BlendSkipCount++;
        ChangeCount++;
    }

    /// <summary>Starts a state at this many seconds.</summary>
    public void PlayFrom(int hash, float seconds)
    {
        float length = figure?.GetSeconds(hash) ?? 0;
        Play(hash, length > 0 ? seconds / length : 0);
    }

    void Start(FigureState? newState, double from)
    {
        state = newState;
        time = from;
        borrowedState = null;
        timeExponent = 1;
        SecondsPlayed = 0;
        PlayCount++;
        ChangeCount++;
    }

    /// <summary>
    /// Sets a parameter: "MovePPS" is the walking speed to match, in units per second; "Speed" and "SpeedMultiplier" are speed factors.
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
    /// Advances the state and raises the events that it passes. If a handler starts another state, that one begins with the next call.
    /// </summary>
    public void Advance(float seconds)
    {
        if (state == null || seconds <= 0)
            return;

        double from = time;
        time += seconds * GetPlaysPerSecond(state);
        SecondsPlayed += seconds;
        ChangeCount++;

        if (borrowedState != null && PoseTime >= BorrowedPoseEnd)
            EndBorrowedPose();

        RaiseEvents(state.Clip, from, time);
    }

    float GetPlaysPerSecond(FigureState playing)
    {
        float factor = MathF.Max(0, Speed * speedParameter * multiplierParameter);
        float stride = playing.Clip.Stride * Figure.LegScale * Figure.Scale;
        if (stride > 0 && unitsPerSecond is { } pace)
            return factor * pace / stride;

        return factor / playing.Seconds;
    }

    void RaiseEvents(Clip clip, double from, double to)
    {
        int playCount = PlayCount;
        int number = -1;
        // A handler may start another state, which ends this one.
        while (playCount == PlayCount)
        {
            number = clip.NextEvent(number, from, to);
            if (number < 0)
                return;

            var handler = clip.IsEndOfMovement(number) ? Freeze : Event;
            if (handler != null)
                Log.SafeInvoke(handler);
        }
    }

    internal override void OnRegister() => all.Add(owner: this, item: this);

    protected override void OnDisable()
    {
        // Disabling only the animator pauses the figure. If the animator is still enabled, its object was deactivated. The figure then
        // starts anew, with the state of PlayByDefault or else the default one.
        bool isObjectDeactivated = Enabled;
        if (isObjectDeactivated)
            Start(figure?.FindState(defaultState) ?? figure?.Default, from: 0);
    }

    void StepIfDue()
    {
        if (UpdateMode != steppedMode)
            return;

        float seconds = steppedMode switch
        {
            UpdateMode.FixedStep => Clock.Step,
            UpdateMode.Unscaled => Clock.UnscaledDeltaTime,
            _ => Clock.DeltaTime,
        };
        Advance(seconds);
    }

    internal static void StepAll(UpdateMode mode)
    {
        steppedMode = mode;
        all.Run();
    }
}
