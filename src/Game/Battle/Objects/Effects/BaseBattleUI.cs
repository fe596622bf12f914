namespace Skelmoor;

/// <summary>A bar, number or word over the battle. It fades when the battle ends, unless it is still needed.</summary>
public abstract class BaseBattleUI : Renderer
{
    const float FadeSeconds = 0.3f;

    Tween? fadeTween;

    /// <summary>Whether the element is fading or has faded out.</summary>
    public bool IsHiding { get; private set; }
    public bool DestroyOnHide { get; init; }
    public bool ShowAfterBattleEnded { get; init; }

    protected override void OnEnable()
    {
        if (!GameController.Instance.Exists())
            return;

        if (GameController.Instance.IsInProgress || ShowAfterBattleEnded)
        {
            GameController.Instance.BattleEnded += OnBattleEnded;
            return;
        }

        // There is no fight now, so the element is invisible from the start.
        IsHiding = true;
        if (DestroyOnHide)
            Object.Destroy();
        else
            Tint = Tint.WithAlpha(0);
    }

    protected override void OnDisable()
    {
        if (GameController.Instance.Exists())
            GameController.Instance.BattleEnded -= OnBattleEnded;
    }

    void OnBattleEnded()
    {
        GameController.Instance.BattleEnded -= OnBattleEnded;
        if (!ShowAfterBattleEnded)
            Hide();
    }

    public void Hide()
    {
        if (IsHiding)
            return;

        IsHiding = true;
        OnHiding();

        var fade = Fade(alpha: 0);
        if (DestroyOnHide)
            fade.OnComplete(Object.Destroy);
    }

    /// <summary>Fades in again after <see cref="Hide"/>, unless that removes the object.</summary>
    public void RestoreVisibility()
    {
        if (!DestroyOnHide)
            Fade(alpha: 1);
    }

    Tweener Fade(float alpha)
    {
        fadeTween?.Kill();
        var fade = this.TweenAlpha(alpha, FadeSeconds);
        fadeTween = fade;
        return fade;
    }

    protected virtual void OnHiding() { }

    protected override void OnDestroy() => fadeTween?.Kill();
}
