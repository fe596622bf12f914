using static Skelmoor.SyncManager;

namespace Skelmoor;

/// <summary>A small cloud that pulses faster as a sync progresses, shows its result, and then disappears.</summary>
public sealed class SyncIndicator : Component
{
    const float PulseSeconds = 0.5f, FadeSeconds = 1.2f;

    static readonly Color successColor = Color.FromHex("9be04a"), errorColor = Color.FromHex("f0553c");

    /// <summary>The cloud's colour and pulse speed in each state. At speed 0 it fades out.</summary>
    static readonly Dictionary<SyncState, (Color Color, float Speed)> visuals = new()
    {
        [SyncState.Idle] = (Color.White.WithAlpha(0), 0),
        [SyncState.Stage1] = (Color.White, 0.33f),
        [SyncState.Stage2] = (Color.White, 1),
        [SyncState.Stage3] = (Color.White, 2),
        [SyncState.Stage4] = (successColor, 2),
        [SyncState.Ok] = (successColor, 0),
        [SyncState.Failed] = (errorColor, 0),
    };

    Tweener? tween;

    public required Image CloudIcon { get; init; }

    /// <summary>Adds a cloud centred on (x, y).</summary>
    public static SyncIndicator Add(SceneObject parent, TextAnchor anchor, float x, float y)
    {
        var cloudIcon = parent.AddIcon("icons/save_Remote", anchor, x, y, scale: 0.6f);
        return cloudIcon.Object.Add(new SyncIndicator { CloudIcon = cloudIcon });
    }

    protected override void OnEnable()
    {
        Instance.SyncStateChanged += Play;
        // The result of an earlier sync isn't shown again.
        bool isOver = Instance.State is SyncState.Ok or SyncState.Failed;
        Play(isOver ? SyncState.Idle : Instance.State);
    }

    protected override void OnDisable() => Instance.SyncStateChanged -= Play;

    void Play(SyncState state)
    {
        TweenUtils.KillAndNull(ref tween);
        var (color, speed) = visuals[state];
        CloudIcon.Color = color;
        tween = speed > 0
            ? CloudIcon.TweenAlpha(0.3f, PulseSeconds / speed).WithYoyo().On(TweenClock.Unscaled)
            : CloudIcon.TweenAlpha(0, FadeSeconds).On(TweenClock.Unscaled);
    }
}
