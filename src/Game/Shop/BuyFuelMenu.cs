namespace Skelmoor;

/// <summary>The pump: it fills the tank for money.</summary>
public sealed class BuyFuelMenu : WindowMenu
{
    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, 0, 300, 160);
        window.AddTitle(Localize("gui.menu.fuel").ToUpperInvariant());
        ButtonClose = window.AddCloseButton();
        window.AddGreenButton(Localize("gui.btn.ok"), TextAnchor.LowerCenter, 0, 14, 164, 48).Clicked = Buy;
    }

    void Buy()
    {
        int missing = StaminaManager.MaxStamina - StaminaManager.Instance.Stamina;
        if (missing > 0 && ShopUtils.TrySpendCurrency(StaminaManager.OneStaminaCost * missing, "BoughtFuel", allowSpend: true))
            StaminaManager.Instance.Add(missing);
        RaiseMenuClosed();
    }
}
