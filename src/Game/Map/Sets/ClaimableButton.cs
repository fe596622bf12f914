namespace Skelmoor;

/// <summary>The button that opens a set or the arena. Its screen sets the state, which determines its look.</summary>
public sealed class ClaimableButton : Component
{
    /// <summary>Claim: can be unlocked on the stars road now. Complete: has a reward to collect.</summary>
    public enum ClaimableButtonState { Locked, New, Claim, Unlocked, Complete }

    ClaimableButtonState state;
    string unlockedTextKey = "";

    /// <summary>The button itself, in every state.</summary>
    public GreenButton ClaimButton { get; private set; } = null!;
    public NeededStarsInfo NeededStarsInfo { get; private set; } = null!;

    public ClaimableButtonState State
    {
        get => state;
        set
        {
            state = value;
            UpdateState();
        }
    }

    /// <param name="unlockedTextKey">text key for the unlocked state</param>
    public static ClaimableButton Add(SceneObject parent, string unlockedTextKey, TextAnchor anchor, float x, float y, float width)
    {
        var button = parent.AddBlueButton("", anchor, x, y, width, 34);
        var claimableButton = button.Object.Add(new ClaimableButton
        {
            ClaimButton = button,
            NeededStarsInfo = NeededStarsInfo.Add(button.Face, width - 14),
            unlockedTextKey = unlockedTextKey,
        });
        claimableButton.UpdateState();

        return claimableButton;
    }

    /// <summary>Returns whether access is locked. If so, tells the player that stars are missing, or opens the stars road.</summary>
    public bool HandleClickIfClosed()
    {
        if (state == ClaimableButtonState.Locked)
            WarningMessageManager.ShowMessageNotEnoughResource(WarningMessageManager.Resource.Stars);
        else if (state == ClaimableButtonState.Claim)
            StarsRewardMenu.Open();

        return IsClosed;
    }

    /// <summary>Returns Claim if the player has enough stars to unlock this on the stars road; otherwise Locked.</summary>
    /// <param name="neededStars">null if the stars road doesn't unlock it</param>
    public static ClaimableButtonState GetClosedState(int? neededStars) =>
        StarsManager.Instance.Stars >= neededStars ? ClaimableButtonState.Claim : ClaimableButtonState.Locked;

    bool IsClosed => state is ClaimableButtonState.Locked or ClaimableButtonState.Claim;

    void UpdateState()
    {
        // a closed button has no text, because the needed stars take its place
        var (color, key, paletteIndex) = state switch
        {
            ClaimableButtonState.New => ("green", "menu.SetSelect.New", TextColorPalette.OnGreen),
            ClaimableButtonState.Complete => ("yellow", "gui.menu.upgrade.btn.collect", TextColorPalette.OnYellow),
            ClaimableButtonState.Unlocked => ("blue", unlockedTextKey, TextColorPalette.OnBlue),
            _ => ("grey", null, TextColorPalette.OnBlue),
        };

        string face = "ui/button-" + color;
        // a grey button doesn't move when pressed
        string pressedFace = IsClosed ? face : face + "-pressed";
        ClaimButton.SetSprites(Assets.GetSprite(face), Assets.GetSprite(pressedFace));

        ClaimButton.Text.Text = key == null ? "" : Texts.GetUpper(key);
        ClaimButton.Text.PaletteIndex = paletteIndex;
        ClaimButton.RequireGlow = state is ClaimableButtonState.New or ClaimableButtonState.Complete;
        NeededStarsInfo.Object.Active = IsClosed;
        NeededStarsInfo.NeedToShowStars = state == ClaimableButtonState.Locked;
    }
}
