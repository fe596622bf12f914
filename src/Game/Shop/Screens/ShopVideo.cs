using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>A strip above the packs that gives some premium currency for an advert, every five minutes.</summary>
public sealed class ShopVideo : Component, IFrameHandler
{
    public const float Height = 60;
    public const int Amount = 20;

    const string Placement = "PremVideo";

    Image prize = null!;
    SceneObject rewardLight = null!;

    /// <summary>Whether the pause after the last advert is over.</summary>
    public static bool IsRewardToClaim => TessikAdManager.Instance.ShopVideoTime() < 1;

    public static ShopVideo Add(SceneObject holder, float width)
    {
        var strip = holder.AddRaisedPanel(TextAnchor.MiddleCenter, 0, 0, width, Height);
        var light = strip.AddStretched("light", new Padding(3)).Object;
        light.Add<ClipRect>();
        light.AddLight(Color.White, TextAnchor.MiddleLeft, 38, 0, scale: 0.6f);

        var prize = strip.AddIcon("icons/award_prem", TextAnchor.MiddleLeft, 40, 1, scale: 1.6f);
        strip.AddCaption(Texts.Format("advert.shop.title", Amount).ToLocalUpper(), TextAnchor.MiddleLeft, 78, 9, maxWidth: 270, size: 17);
        strip.AddSentence(Texts.Get("advert.shop.text"), TextAnchor.MiddleLeft, 78, -12);

        var button = strip.AddAdvertButton(Texts.GetUpper("btn.watch"), TextAnchor.MiddleRight, -10, 0, 150, 46);
        button.Object.Require<AdvertCountdown>().GetTimeLeft = () => TimeSpan.FromSeconds(TessikAdManager.Instance.ShopVideoTime());

        var video = strip.Add(new ShopVideo { prize = prize, rewardLight = light });
        button.Clicked = video.OnClick;
        return video;
    }

    protected override void OnEnable()
    {
        TessikAnalyticsManager.Instance.AppFunShow("MoneyPacksButton", "");
        OnFrame();
    }

    public void OnFrame() => rewardLight.Active = IsRewardToClaim;

    internal void OnClick()
    {
        if (!IsRewardToClaim)
            return;

        TKRewardAd.Instance.ShowRV(Placement, GiveReward);
        TessikAnalyticsManager.Instance.AdEvent("MoneyPacksButton", "", "", "MoneyPacksReward", "Reward");
    }

    void GiveReward()
    {
        var reward = QuestReward.Parse($"prem {Amount}");
        reward.Give(animate: !Destroyed, markAsGiven: true, DropManager.RandomSeed.Common);
        // Save first, because the pause until the next advert is written immediately.
        SaveGameService.Instance.SaveUserData("Advert in the shop");
        TessikAdManager.Instance.StartShopCooldown();

        if (!Destroyed)
            Game.FlyingRewardAnimator.AnimateReward(reward, (_, positions) => positions.StartPosition = new(prize));
    }
}
