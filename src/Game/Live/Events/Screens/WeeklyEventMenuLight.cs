using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>A lamp on an event's banner that cycles through colours.</summary>
public sealed class WeeklyEventMenuLight : Component
{
    const float PauseSeconds = 0.5f, FadeSeconds = 0.5f;

    static readonly float[] hues = [-120, 0, 25, 120];

    readonly HueShader shader = new() { HueDegrees = hues.GetRandomElement() };
    RoutineHandle? coChangeHue;

    public static void Add(SceneObject banner, TextAnchor corner, float x, float y) =>
        banner.AddIcon("roulette/lamp", corner, x, y).Object.Add<WeeklyEventMenuLight>();

    protected override void OnCreate() => Object.Add(shader);

    protected override void OnEnable() => coChangeHue = this.RunRoutineOnSceneObject(CoChangeHue());

    protected override void OnDisable() => Timing.KillAndNull(ref coChangeHue);

    IEnumerator<float> CoChangeHue()
    {
        float hue = shader.HueDegrees;
        while (true)
        {
            yield return Timing.WaitForSeconds(PauseSeconds);
            float[] others = [.. hues.Where(it => it != hue)];
            hue = others.GetRandomElement();
            Tweener.To(() => shader.HueDegrees, value => shader.HueDegrees = value, hue, FadeSeconds).LinkedTo(Object);
            yield return Timing.WaitForSeconds(FadeSeconds);
        }
    }
}
