using Skelmoor.SaveGame;
using Skelmoor.Services;
using Flags = Skelmoor.TessikAnalyticsManager;

namespace Skelmoor;

/// <summary>
/// Shown over the map when the player has followed one of the publisher's push messages. Gives its gift: a large one the first time, then
/// small ones. The message about a gift (Push1) only counts after the first mission.
/// </summary>
public sealed class MapPushNotice : Component
{
    const string GiftPush = "Push1", CoinPush = "Push2";
    const int FirstPremAmount = 50, MinCoins = 100, MaxCoins = 499;

    SceneObject window = null!;

    static bool HasGiftNotice =>
        Flags.Push1 && TilesStorage.Instance.FindClickableMissionIds().Any(id => id > MissionsStorage.FirstMissionId);
    static bool HasCoinNotice => Flags.Push2 && Flags.PushReward2;

    public static void AddIfDue(SceneObject canvas)
    {
        if (!Flags.PushRewardEnd && (HasGiftNotice || HasCoinNotice))
            canvas.AddStretched(nameof(MapPushNotice)).Object.Add<MapPushNotice>();
    }

    protected override void OnCreate()
    {
        Object.AddFade().Object.Add(new Button { Clicked = OnClick });
        window = Object.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, 0, 300, 150);
        window.AddTitle(Texts.GetUpper("menu.CompensationMenu.Reward"));

        var tray = window.AddSunkenPanel(TextAnchor.UpperCenter, 0, -24, 272, 86);
        tray.AddLight(Color.FromHex("ffe0a0"), TextAnchor.MiddleLeft, 44, 0, scale: 0.8f);
        tray.AddIcon("icons/menu_gift", TextAnchor.MiddleLeft, 44, 0, scale: 1.8f);
        tray.AddSentence(Texts.Get(Flags.Push1 ? "Push.gift.notify" : "Push.coin.notify"), TextAnchor.MiddleLeft, 90, 0, width: 170);
        window.AddCloseButton().Clicked = OnClick;

        // This gift can only be collected after a victory.
        if (HasGiftNotice && !Flags.PushReward)
            return;

        string collect = Texts.GetUpper("gui.balloon.upgradetutorial.collect");
        window.AddGreenButton(collect, TextAnchor.LowerCenter, 0, -12, 150, 46, size: 20).Clicked = OnCollectClicked;
    }

    public void OnCollectClicked()
    {
        Flags.PushRewardEnd = true;

        if (Flags.Push1)
        {
            TessikAnalyticsManager.Instance.AppOperation("PushReward", GiftPush, action: "End", data: "success", extras: "");
            Give(GiftPush, new QuestReward { Units = { CreatureType.h_builder } }, QuestRewardFactory.OneShopBox(Shop.Box.Shop_Box1));
        }
        else
        {
            TessikAnalyticsManager.Instance.AppOperation("PushCoin", CoinPush, action: "", data: "", extras: "");
            var coins = QuestRewardFactory.FromCurrency(InGameCurrencies.Coins, GameRandom.Shared.Next(MinCoins, MaxCoins + 1));
            Give(CoinPush, QuestRewardFactory.FromCurrency(InGameCurrencies.Prem, FirstPremAmount), coins);
        }

        OnClick();
    }

    /// <param name="push">the preference that is set once the first gift has been given</param>
    void Give(string push, QuestReward first, QuestReward later)
    {
        var reward = Preferences.GetInt(push) == 0 ? first : later;
        reward.Give(animate: true, markAsGiven: true, DropManager.RandomSeed.Common);

        // The gift must be on disk before the preference that marks it as given.
        SaveGameService.Instance.SaveUserData("Push gift");
        Preferences.Set(push, 1);
        Preferences.Save();

        var start = new FlyingMoney.AnimPosition(window.WorldPosition);
        Game.FlyingRewardAnimator.AnimateReward(reward, (_, positions) => positions.StartPosition = start);
    }

    /// <summary>Closes the notice. If the player could have collected a gift here, it is lost.</summary>
    public void OnClick()
    {
        Flags.PushRewardEnd |= Flags.PushReward || HasCoinNotice;
        Object.Destroy();
    }
}
