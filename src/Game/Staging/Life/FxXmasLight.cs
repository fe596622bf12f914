using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>A lamp on a string of Christmas lights. It switches on and off at random, even while the battle is paused.</summary>
public sealed class FxXmasLight : Component
{
    const float MinWaitSeconds = 1, MaxWaitSeconds = 5, FadeSeconds = 0.5f;

    /// <summary>The lamps' colours, in order along the string.</summary>
    static readonly Color[] colors = [Color.FromHex("ff6a5a"), Color.FromHex("ffd060"), Color.FromHex("70e0c0")];

    SpriteRenderer lamp = null!;

    /// <param name="number">the lamp's index on the string, which determines its colour</param>
    public static void Create(SceneObject layer, Vector2 position, int order, int number)
    {
        var light = new SceneObject("lamp", layer) { Position = new Vector3(position, -1) };
        light.Add(new SpriteRenderer { Sprite = Assets.GetSprite("xmas/lamp"), Order = order, Tint = colors[number % colors.Length] });
        light.Add<FxXmasLight>();
    }

    protected override void OnCreate()
    {
        lamp = Object.Require<SpriteRenderer>();
        this.RunRoutineOnSceneObject(CoBlink(), Segment.Realtime);
    }

    IEnumerator<float> CoBlink()
    {
        bool isOn = true;
        while (true)
        {
            yield return Timing.WaitForSeconds(float.Lerp(MinWaitSeconds, MaxWaitSeconds, GameRandom.Shared.NextSingle()));
            isOn = !isOn;
            lamp.TweenAlpha(isOn ? 1 : 0, FadeSeconds).On(TweenClock.Unscaled);
        }
    }
}
