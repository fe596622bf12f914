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
    const float StepExtraHeight = 2, Rim = 2.25f;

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
    Image fill = null!, delta = null!, step = null!;
    float filled;

    /// <summary>The share of the bar that is lit, merged or not.</summary>
    public float Shown => currentState.RelativeValue;

    /// <summary>The share that has merged into the fill.</summary>
    public float Filled
    {
        get => filled;
        private set
        {
            filled = value;
            Place(fill, 0, value);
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

    public static StarBarFillingEffect Add(SceneObject parent, TextAnchor side, float x, float y, float width, float height)
    {
        var frame = parent.AddImage("ui/bar-frame", side, x, y, width, height).Object;
        var room = frame.AddStretched("room", new Padding(Rim)).Object;
        var effect = frame.Add(new StarBarFillingEffect { delta = AddFill(), fill = AddFill(), step = AddFill() });
        effect.Kind = "star";
        effect.delta.Mix = deltaMix;
        effect.SetValue(0, 0, 1);
        return effect;

        Image AddFill() =>
            room.AddStretched("fill").Object.Add(new Image { Sprite = Assets.GetSprite("ui/bar-fill"), CatchesPointer = false });
    }

    public void SetFilled() => SetValue(1, 0, 1);

    /// <summary>Shows this value immediately, and cancels all queued steps.</summary>
    public void SetValue(float value, float min, float max)
    {
        Timing.KillAndNull(ref routine);
        animateSteps.Clear();
        currentState = new State(value, min, max);
        Filled = Shown;
        Place(delta, 0, 0);
        Place(step, 0, 0);
    }

    /// <summary>Animates to this value after all queued steps.</summary>
    /// <param name="waitNextAnimation">whether another gain follows soon and merges together with this one</param>
    /// <param name="onComplete">called when the gain has merged</param>
    public void Animate(float targetValue, float targetMin, float targetMax, bool waitNextAnimation, Action? onComplete = null)
    {
        this.onComplete = onComplete;
        targetValue = Math.Clamp(targetValue, targetMin, targetMax);
        var last = animateSteps.LastOrDefault(currentState);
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
            if (!next.ForceFillAfterStep)
            {
                float wait = next.WaitNextAnimation ? WaitNextAnimationLong : WaitNextAnimationDefault;
                for (; wait > 0 && animateSteps.Count == 0; wait -= Clock.Delta)
                    yield return Timing.WaitForFrame;
                if (animateSteps.Count > 0)
                    continue;
            }
            yield return Timing.WaitFor(CoMerge(next.ForceFillAfterStep ? OverflowCooldown : 0));
        }
        routine = null;
    }

    IEnumerator<float> CoStep(State next)
    {
        float gain = next.Value - currentState.Value;
        float from = Shown;
        // A higher range starts empty, a lower one full.
        if (next.Min >= currentState.Max)
        {
            from = 0;
            Filled = 0;
        }
        else if (next.Max <= currentState.Min)
        {
            from = 1;
            Filled = 1;
        }
        currentState = next;
        Filled = Math.Min(Filled, Shown);
        Place(delta, 0, Shown);
        float seconds = gain == 0 ? ZeroStepDuration : StepDuration;
        for (float passed = 0; passed < seconds; passed += Clock.Delta)
        {
            float left = 1 - passed / seconds;
            float swell = gain < 0 ? 1 - left : left;
            Place(step, Math.Min(from, Shown), Math.Max(from, Shown), StepExtraHeight * swell);
            step.Color = Color.White.WithAlpha(left);
            yield return Timing.WaitForFrame;
        }
        Place(step, 0, 0);
    }

    IEnumerator<float> CoMerge(float cooldown)
    {
        float from = Filled;
        for (float passed = 0; passed < FillDuration; passed += Clock.Delta)
        {
            Filled = float.Lerp(from, Shown, passed / FillDuration);
            yield return Timing.WaitForFrame;
        }
        Filled = Shown;
        Place(delta, 0, 0);
        yield return Timing.WaitForSeconds(cooldown);
        onComplete?.Invoke();
        onComplete = null;
    }

    static void Place(Image image, float start, float end, float extraHeight = 0)
    {
        image.Object.Active = end > start;
        image.Rect.AnchorMin = new Vector2(start, 0);
        image.Rect.AnchorMax = new Vector2(end, 1);
        image.Rect.SizeDelta = new Vector2(0, extraHeight);
    }
}
