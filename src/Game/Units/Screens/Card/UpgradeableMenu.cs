namespace Skelmoor;

/// <summary>A card screen on which the player pages through things that can be levelled, each known by a key.</summary>
public abstract class UpgradeableMenu<T> : WindowSwitchMenu where T : notnull
{
    /// <summary>What the page in the middle is about.</summary>
    public T EssenceId { get; protected set; } = default!;

    /// <summary>What all pages are about, in their order.</summary>
    public List<T> Essences { get; protected set; } = [];

    /// <summary>The player has seen a new level here since he came to the map: the next ones are shown shortly.</summary>
    internal bool HasShownLevel { get; set; }

    /// <summary>What lies in the slots of each.</summary>
    public abstract ReservedItems<T> ReservedItems { get; }

    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.CoinsBar;

    public UpgradeableContent<T> CurrentUpgradeableContent => (UpgradeableContent<T>)CurrentContent;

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
            ((UpgradeableContent<T>)LeftContent).Init(this, Essences[Index - 1]);
        if (Index < Essences.Count - 1)
            ((UpgradeableContent<T>)RightContent).Init(this, Essences[Index + 1]);
    }

    /// <summary>Whatever was opened over the card may have changed what it shows.</summary>
    public override void Focus() => CurrentUpgradeableContent.Refresh();
}
