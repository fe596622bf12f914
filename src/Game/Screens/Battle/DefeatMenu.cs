using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The bus broke down. The player sees that the trip was worth something, and how little was missing; then he tries again.</summary>
public sealed partial class DefeatMenu : CommonMenu
{
    readonly GameController battle = GameController.Instance;

    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.FuelBar;

    protected override void OnCreate()
    {
        base.OnCreate();
        Build();
    }

    public override void Show()
    {
        base.Show();
        MenuManager.Instance.ShowBar(MenuManager.Bar.FuelBar, new Vector2(-14, -10));
        this.RunRoutineOnSceneObject(CoAnimations());
    }

    public override void Hide()
    {
        base.Hide();
        MenuManager.Instance.DisableBar(MenuManager.Bar.FuelBar);
        Object.Active = false;
        RaiseHideFinished();
    }

    /// <summary>The ways on stand on buttons.</summary>
    public override void OnBackKeyPressed() { }

    IEnumerator<float> CoAnimations()
    {
        const float pause = 0.5f;
        picture.TweenOpacity(1, pause);
        yield return Timing.WaitForSeconds(pause);
        Reveal(missionWords);
        yield return Timing.WaitForSeconds(pause);
        DropTitle();
        SoundManager.TryPlayOn<SoundsBattle>(static it => it.PlayBattleLose());
        yield return Timing.WaitForSeconds(pause);
        Reveal(buttons);
        yield return Timing.WaitForSeconds(pause);
        Reveal(tripPanel);
    }

    void OnButtonMapClicked() => battle.ExitFromBattle();
}
