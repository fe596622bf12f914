using static Skelmoor.CompensationManager;

namespace Skelmoor;

/// <summary>Offers a reward and explains the reason. Gives nothing unless the player presses the button.</summary>
public sealed class CompensationMenu : WindowMenu
{
    const float Width = 420, Height = 204;

    Caption title = null!, rewardLabel = null!;
    TextV2 description = null!;
    RewardPanel rewardPanel = null!;
    GreenButton buttonClaim = null!;
    QuestReward reward = null!;
    Action? onClaimClicked;

    public override MenuManager.Bar RequiredFrontBars =>
        MenuManager.Bar.CoinsBar | MenuManager.Bar.PremBar | MenuManager.Bar.TicketBar | MenuManager.Bar.FuelBar;

    /// <summary>Shows the window, and waits until it is closed, claimed or not.</summary>
    public static IEnumerator<float> CoShowCompensationWindow(CompensationReason reason, QuestReward reward)
    {
        string key = "menu.CompensationMenu." + reason switch
        {
            CompensationReason.StarsRoad => "StarsReward",
            CompensationReason.MaxBusLevelDecrease => "MaxBusLevelDecrease",
            _ => throw new ArgumentException($"Compensation reason {reason} does not have Description"),
        };
        return MenuManager.Instance.CoPresentMenuAndWaitUntilFinished<CompensationMenu>(
            menu => menu.Init(reward, key + "Title", key + "Description", () => CompensationManager.Instance.Remove(reason)),
            MenuManager.PresentMenuOptions.HideAllMenus);
    }

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -8, Width, Height);
        description = window.AddSentence("", TextAnchor.UpperCenter, 0, -28, Width - 60);

        var tray = window.AddSunkenPanel(TextAnchor.LowerCenter, 0, 44, Width - 28, 100);
        var light = tray.AddStretched("light", new Padding(2)).Object;
        light.Add<ClipRect>();
        light.AddLight(Color.FromHex("ffe0a0"), TextAnchor.MiddleCenter, 0, -6, scale: 2);
        rewardLabel = tray.AddCaption("", TextAnchor.UpperCenter, 0, -13, Width - 60, size: 12, TextColorPalette.Title);
        rewardPanel = tray.AddRect("rewards", TextAnchor.MiddleCenter, 0, -6, 0, 0).Object.Add<RewardPanel>();

        title = window.AddTitle("", width: 240);
        buttonClaim = window.AddGreenButton(Texts.Get("gui.btn.ok"), TextAnchor.LowerCenter, 0, -12, 164, 48);
        buttonClaim.Clicked = Claim;
    }

    public void Init(QuestReward reward, string titleKey, string descriptionKey, Action? onClaimClicked) =>
        InternalInit(reward, Texts.Get(titleKey), Texts.Get(descriptionKey), onClaimClicked);

    /// <summary>Shows a radio message, with the driver's name as the title.</summary>
    public void InitAsDriverMessage(QuestReward reward, string message, Action? onClaimClicked) =>
        InternalInit(reward, Texts.Get("unit.h_bill"), message, onClaimClicked);

    void InternalInit(QuestReward reward, string titleText, string descriptionText, Action? onClaimClicked)
    {
        this.reward = reward;
        this.onClaimClicked = onClaimClicked;
        title.Text = titleText.ToLocalUpper();
        description.Text = descriptionText;
        rewardPanel.Set(reward);
        rewardLabel.Text = DescribeRewards(reward.Features).ToLocalUpper();
    }

    /// <summary>Lists the names of the reward's features, which the panel only shows as a parcel.</summary>
    static string DescribeRewards(IReadOnlyCollection<string> features)
    {
        if (features.Count == 0)
            return Texts.Get("menu.CompensationMenu.Reward");

        return Texts.Format("menu.CompensationMenu.Opened", Texts.JoinList(features.Select(GetName)));

        static string GetName(string feature)
        {
            // as if the feature were a reward's only part
            var text = QRLocalization.Describe(localization => localization.HandleFeature(feature))!;
            return text.Element ?? text.Category;
        }
    }

    public override void Focus() => EventSystem.Select(buttonClaim.Object);

    void Claim()
    {
        // This may come before the reward: the game only saves between frames, so both are in the same save.
        onClaimClicked?.Invoke();

        // Units, skins and features aren't animated, because there may be dozens.
        var otherReward = reward.ExtractUnits();
        otherReward.Features.UnionWith(reward.Features);
        foreach (var (unit, skins) in reward.UnitSkins)
            otherReward.UnitSkins[unit] = skins;

        var animatedReward = reward.Clone();
        animatedReward.Units.Clear();
        animatedReward.UnitSkins.Clear();
        animatedReward.Features.Clear();

        // The bars don't show this part until its icons have flown there.
        animatedReward.Give(animate: true, markAsGiven: true, DropManager.RandomSeed.Common);
        otherReward.Give(animate: false, markAsGiven: true, DropManager.RandomSeed.Common);
        rewardPanel.AnimateFlyingReward(animatedReward);
        RaiseMenuClosed();
    }
}
