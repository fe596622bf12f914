namespace Skelmoor;

public sealed partial class FinalWaveUI
{
    const float Width = 98, Height = 30;
    const float TextX = 59, TitleY = -6.7f, ClockY = -17.6f;

    static readonly Color amber = Color.FromHex("ffc14d");
    static readonly Color alarm = Color.FromHex("ff6a4b");
    static readonly Color lamp = Color.FromHex("ffe0a0");
    static readonly Color ink = Color.FromHex("1d1720");

    CanvasGroup group = null!;
    Image skull = null!;
    Image flash = null!;
    TextV2 title = null!;
    TextV2 timer = null!;
    Vector2 timerScale;

    /// <summary>In the upper right corner.</summary>
    public static FinalWaveUI Add(SceneObject parent, Camera battleCamera) =>
        parent.AddImage("ui/title-blind", TextAnchor.UpperRight, -8, -8, Width, Height).Object.Add(new FinalWaveUI { BattleCamera = battleCamera });

    void Build()
    {
        group = Object.Add(new CanvasGroup { Opacity = 0, CatchesPointer = false });
        flash = Object.AddRect("flash", TextAnchor.UpperLeft, 9, -2.6f, Width - 18, 23.6f).Object.Add(new Image { Color = Color.Clear });
        skull = Object.AddIcon("icons/menu_skull", TextAnchor.UpperLeft, 15, -13, 0.82f);
        title = Object.AddCaption(
            LocalizationManager.Instance.Get("gui.battle.finalWave").ToUpperInvariant(), 8, 58, TextAnchor.UpperLeft, TextX, TitleY, palette: 0);
        title.Alignment = TextAnchor.MiddleCenter;
        title.Color = Color.FromHex("ffb08a");
        title.OutlineColor = ink;
        timer = Object.AddBold("00:00", 15, TextAnchor.UpperLeft, TextX, ClockY, palette: 0);
        timer.Alignment = TextAnchor.MiddleCenter;
        timer.Color = amber;
        timer.OutlineColor = ink;
        timerScale = timer.Object.Scale;
    }

    void ShowTime(int seconds)
    {
        timer.Text = $"{seconds / 60:00}:{seconds % 60:00}";
        if (seconds > LastSeconds)
            return;
        timer.Color = alarm;
        skull.Object.Angle = 6;
        timer.Object.Scale = timerScale * 1.35f;
        timer.Object.TweenScale(timerScale * 1.1f, 0.4f);
    }

    /// <summary>It flashes, and is gone.</summary>
    void ShowBreakingLoose()
    {
        flash.Color = lamp;
        skull.Object.Scale = new Vector2(1.4f);
        skull.Object.Angle = -10;
        title.Color = Color.FromHex("a3281c");
        timer.Color = ink;
        title.OutlineColor = timer.OutlineColor = Color.Clear;
        group.TweenOpacity(0, FadeSeconds).After(FadeSeconds).OnComplete(() => Object.Active = false);
    }
}
