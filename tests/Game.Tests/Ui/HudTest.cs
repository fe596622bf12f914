using Skelmoor.SaveGame;
using Bar = Skelmoor.MenuManager.Bar;

namespace Skelmoor.Tests;

/// <summary>The screens and bars of the map, for a player with 120 fuel and 100 coins. The date is fixed.</summary>
public abstract class HudTest : TouchTest
{
    protected MenuManager Menus { get; }
    protected DateTime Date { get; set; } = new(2030, 1, 1);

    protected static StaminaManager Tank => StaminaManager.Instance;
    protected static MoneyManager Wallet => MoneyManager.Instance;

    protected HudTest(params CommonMenu[] menus) : base(new TwoFingerInputModule())
    {
        GivenTables.Load(("param_MaxStamina", 120), ("param_staminaMinutesToGain", 3), ("param_staminaCostForOne", "Coins 6"),
            ("param_VideoStaminaReward", "stamina 15"), ("param_VideoLowStamina", 20));
        Tank.Now = () => Date;
        Tank.OnLoad(SaveGameLoaders.Default, SaveGameLoaders.Default);
        Wallet.AddCurrency(InGameCurrencies.Coins, 100);
        Menus = Canvas.AddStretched("screens").Object.Add(new MenuManager { IsMap = true, PrebuiltMenus = menus });
        Menus.AddBars(Bar.RankBar | Bar.CoinsBar | Bar.PremBar | Bar.FuelBar);
        Frames(1);
    }

    /// <summary>Runs this many seconds, with only 20 frames in each, because that is faster.</summary>
    protected static void Seconds(float seconds) => Frames((int)MathF.Round(seconds * 20), steps: 3);

    /// <summary>Returns the texts that a widget shows, except for those that have faded.</summary>
    protected static string[] Read(Component widget) =>
        [.. widget.Object.GetInChildren<TextV2>().Where(IsVisible).Select(it => it.Text)];

    static bool IsVisible(TextV2 text)
    {
        bool hasFaded = text.Object.Parent.Get<CanvasGroup>() is { Opacity: 0 };
        return text.IsActiveInScene && text.Text != "" && !hasFaded;
    }

    protected Vector2 GetCenter(Component widget) => widget.Object.Rect.GetWorldCenter() - Canvas.Rect.ToWorld(Vector2.Zero);

    protected void Tap(Component widget)
    {
        var center = GetCenter(widget);
        Hand.Tap(center.X, center.Y);
    }
}
