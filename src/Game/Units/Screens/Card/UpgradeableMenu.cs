namespace Skelmoor;

/// <summary>A screen with a page for each unit, or for other things that have levels.</summary>
public abstract class UpgradeableMenu<T> : WindowSwitchMenu where T : notnull
{
    /// <summary>The subject of the current page.</summary>
    public T EssenceId { get; protected set; } = default!;

    /// <summary>The subjects of all pages, in order.</summary>
    public List<T> Essences { get; protected set; } = [];

    /// <summary>Whether a new level has been shown here since the player entered the map. Later animations are shorter.</summary>
    internal bool HasAnimatedUpgrade { get; set; }

    /// <summary>The items in the slots of all pages.</summary>
    public abstract ReservedItems<T> ReservedItems { get; }

    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.CoinsBar;

    public UpgradeableContent<T> CurrentUpgradeableContent => (UpgradeableContent<T>)CurrentContent;
    UpgradeableContent<T> LeftUpgradeableContent => (UpgradeableContent<T>)LeftContent;
    UpgradeableContent<T> RightUpgradeableContent => (UpgradeableContent<T>)RightContent;

    int Index => Essences.IndexOf(EssenceId);

    protected override bool CanMoveLeft() => base.CanMoveLeft() && Index > 0;

    protected override bool CanMoveRight() => base.CanMoveRight() && Index < Essences.Count - 1;

    protected override void OnActiveContentSwitched()
    {
        EssenceId = CurrentUpgradeableContent.EssenceId;
        InitContents();
    }

    protected void InitContents()
    {
        if (Index < 0)
        {
            throw new InvalidOperationException(
                $"{MenuName}.InitContent, item '{EssenceId} not found in the list [{string.Join(' ', Essences)}]");
        }

        CurrentUpgradeableContent.Init(this, EssenceId);
        if (Index > 0)
            LeftUpgradeableContent.Init(this, Essences[Index - 1]);
        if (Index < Essences.Count - 1)
            RightUpgradeableContent.Init(this, Essences[Index + 1]);
    }

    public override void Focus()
    {
        // A screen opened over the card may have changed its contents.
        CurrentUpgradeableContent.Refresh();
    }
}
