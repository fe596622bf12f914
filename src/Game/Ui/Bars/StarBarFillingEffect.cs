using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Fills a bar step by step: each gain flashes, stays lighter for a while, and then merges into the fill. A value beyond the bar's range
/// fills it first, and the next range starts empty.
/// </summary>
public sealed class StarBarFillingEffect : Component
{
    const float StepDuration = 0.1f, ZeroStepDuration = 0.01f, FillDuration = 1, OverflowCooldown = 0.1f;
    const float WaitNextAnimationDefault = 0.6f, WaitNextAnimationLong = 5;
    const float StepExtraHeight = 2, Border = 2.25f;

    static readonly Color deltaMix = Color.FromHex("fffbe690");

    /// <param name="ForceFillAfterStep">whether the gain merges immediately, because another range follows</param>
    /// <param name="WaitNextAnimation">whether the gain merges later, because more follows</param>
    readonly record struct State(float Value, float Min, float Max, bool ForceFillAfterStep = false, bool WaitNextAnimation = false)
    {
        public float RelativeValue => Min == Max ? 0 : Math.Clamp((Value - Min) / (Max - Min), 0, 1);
    }

    readonly List<State> animateSteps = [];
    State currentState;
    RoutineHandle? routine;
    Action? onComplete;

    /// <summary>All gains in a lighter colour. The fill covers those that have merged.</summary>
    Image delta = null!;
    Image fill = null!;

    /// <summary>The flash of the latest gain.</summary>
    Image step = null!;
    float filledShare;

    /// <summary>The share of the bar that is lit, merged or not.</summary>
    public float LitShare => currentState.RelativeValue;

    /// <summary>The share that has merged into the fill.</summary>
    public float FilledShare
    {
        get => filledShare;
        private set
        {
            filledShare = value;
            SetRange(fill, start: 0, end: value);
        }
    }

    /// <summary>The fill's picture, such as "star" or "go".</summary>
    public string Kind
    {
        set
        {
            var sprite = Assets.GetSprite("ui/bar-fill-" + value);
            delta.Sprite = sprite;
            fill.Sprite = sprite;
        }
    }

    public static StarBarFillingEffect Add(SceneObject parent, TextAnchor anchor, float x, float y, float width, float height)
    {
        var frame = parent.AddImage("ui/bar-frame", anchor, x, y, width, height).Object;
        var inner = frame.AddStretched("room", new Padding(Border)).Object;
        // In drawing order, from back to front.
        var effect = frame.Add(new StarBarFillingEffect { delta = AddFill(), fill = AddFill(), step = AddFill() });
        effect.Kind = "star";
        effect.delta.Mix = deltaMix;
        effect.SetValue(0, min: 0, max: 1);

        return effect;

        Image AddFill() =>
            inner.AddStretched("fill").Object.Add(new Image { Sprite = Assets.GetSprite("ui/bar-fill"), IsRaycastTarget = false });
    }

    public void SetFilled() => SetValue(1, min: 0, max: 1);

    /// <summary>Shows this value immediately, and cancels all queued steps.</summary>
    public void SetValue(float value, float min, float max)
    {
        Timing.KillAndNull(ref routine);
        animateSteps.Clear();
        currentState = new State(value, min, max);
        FilledShare = LitShare;
        SetRange(delta, start: 0, end: 0);
        SetRange(step, start: 0, end: 0);
    }

    /// <summary>Animates to this value after all queued steps.</summary>
    /// <param name="waitNextAnimation">whether another gain follows soon and merges together with this one</param>
    /// <param name="onComplete">called once, after the next merge; replaces that of the previous call</param>
    public void Animate(float targetValue, float targetMin, float targetMax, bool waitNextAnimation, Action? onComplete = null)
    {
        this.onComplete = onComplete;
        targetValue = Math.Clamp(targetValue, targetMin, targetMax);

        var last = animateSteps.LastOrDefault(currentState);
        // For a value in another range, the bar first moves to the end of the current one.
        if (targetMax <= last.Min)
            animateSteps.Add(last with { Value = last.Min, ForceFillAfterStep = true });
        else if (targetMin >= last.Max)
            animateSteps.Add(last with { Value = last.Max, ForceFillAfterStep = true });

        animateSteps.Add(new State(targetValue, targetMin, targetMax, WaitNextAnimation: waitNextAnimation));
        routine ??= this.RunRoutineOnSceneObject(CoAnimate());
    }

    protected override void OnDisable()
    {
        var last = animateSteps.LastOrDefault(currentState);
        SetValue(last.Value, last.Min, last.Max);
    }

    IEnumerator<float> CoAnimate()
    {
        yield return Timing.WaitForFrame;

        while (animateSteps.Count > 0)
        {
            var next = animateSteps[0];
            animateSteps.RemoveAt(0);
            yield return Timing.WaitFor(CoStep(next));

            // The gain stays lighter for a while, unless another one follows.
            if (!next.ForceFillAfterStep)
            {
                float wait = next.WaitNextAnimation ? WaitNextAnimationLong : WaitNextAnimationDefault;
                while (wait > 0 && animateSteps.Count == 0)
                {
                    yield return Timing.WaitForFrame;
                    wait -= Clock.DeltaTime;
                }

                // The next gain merges together with this one.
                if (animateSteps.Count > 0)
                    continue;
            }

            yield return Timing.WaitFor(CoMerge(next.ForceFillAfterStep ? OverflowCooldown : 0));
        }

        routine = null;
    }

    IEnumerator<float> CoStep(State next)
    {
        float change = next.Value - currentState.Value;
        float from = LitShare;
        // A higher range starts empty, a lower one full.
        if (next.Min >= currentState.Max)
        {
            from = 0;
            FilledShare = 0;
        }
        else if (next.Max <= currentState.Min)
        {
            from = 1;
            FilledShare = 1;
        }

        currentState = next;
        // A loss isn't merged later, but immediately shortens the fill.
        FilledShare = Math.Min(FilledShare, LitShare);
        SetRange(delta, start: 0, end: LitShare);

        float seconds = change == 0 ? ZeroStepDuration : StepDuration;
        for (float elapsed = 0; elapsed < seconds; elapsed += Clock.DeltaTime)
        {
            float remainingShare = 1 - elapsed / seconds;
            // A gain starts thick and becomes thinner, a loss the other way round.
            float swell = change < 0 ? 1 - remainingShare : remainingShare;
            SetRange(step, Math.Min(from, LitShare), Math.Max(from, LitShare), StepExtraHeight * swell);
            step.Color = Color.White.WithAlpha(remainingShare);
            yield return Timing.WaitForFrame;
        }

        SetRange(step, start: 0, end: 0);
    }

    IEnumerator<float> CoMerge(float cooldown)
    {
        float from = FilledShare;
        for (float elapsed = 0; elapsed < FillDuration; elapsed += Clock.DeltaTime)
        {
            FilledShare = float.Lerp(from, LitShare, elapsed / FillDuration);
            yield return Timing.WaitForFrame;
        }

        FilledShare = LitShare;
        SetRange(delta, start: 0, end: 0);
        yield return Timing.WaitForSeconds(cooldown);
        onComplete?.Invoke();
        onComplete = null;
    }

    static void SetRange(Image image, float start, float end, float extraHeight = 0)
    {
        image.Object.Active = end > start;
        image.Rect.AnchorMin = new Vector2(start, 0);
        image.Rect.AnchorMax = new Vector2(end, 1);
        image.Rect.SizeDelta = new Vector2(0, extraHeight);
    }
}
