/*
 * Offers the boxes that a migration still owes the player. CoShowIfPending opens the menu and
 * waits for it to finish, Init previews the boxes and picks the reason, and either button runs
 * GivePacks. That method asks the migration again instead of using the previewed count, so Init
 * alone hands out nothing.
 */
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Explains to a player of a very old version why he has to start over, and gives him some boxes. Unless he takes them, the menu opens
/// again later.
/// </summary>
public sealed class NewUpdateMenu : WindowMenu
{
    const float Width = 420, Height = 250;
    const string KeyPrefix = "gui.menu.newupdate.";

    Caption reason = null!;
    RewardPanel rewardPanel = null!;
    GreenButton buttonOk = null!;

    public static IEnumerator<float> CoShowIfPending()
    {
        // The pattern also fails on a null Instance, so without a migration, or with 0 packs, the
        // coroutine ends without opening a menu.
        if (Migration.Instance is { PacksToRefund: > 0 } migration)
            yield return Timing.WaitFor(MenuManager.Instance
                .CoPresentMenuAndWaitUntilFinished<NewUpdateMenu>(menu => menu.Init(migration.IsPayingUser, migration.PacksToRefund)));
    }

    protected override void Build(SceneObject content)
    {
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -8, Width, Height);
        window.AddCaption(
            Texts.GetUpper(KeyPrefix + "epicupdate"), TextAnchor.UpperCenter, 0, -33, Width - 60, size: 15, TextColorPalette.Better);
        window.AddSentence(Texts.Get(KeyPrefix + "explanations"), TextAnchor.UpperCenter, 0, -46, Width - 60);

        var tray = window.AddSunkenPanel(TextAnchor.LowerCenter, 0, 86, Width - 28, 84);
        reason = tray.AddCaption("", TextAnchor.UpperCenter, 0, -11, maxWidth: 240, size: 12, TextColorPalette.Title);
        rewardPanel = tray.AddRect("boxes", TextAnchor.MiddleCenter, 0, -7, 0, 0).Object.Add<RewardPanel>();
        window.AddCaption(Texts.Get(KeyPrefix + "support"), TextAnchor.LowerCenter, 0, 75, Width - 40, size: 10, TextColorPalette.Note);

        // Both buttons give the boxes.
        window.AddBlueButton(Texts.GetUpper("gui.btn.support"), TextAnchor.LowerLeft, 14, 17, 190, 46).Clicked = GivePacks;
        buttonOk = window.AddGreenButton(Texts.Get("gui.btn.ok"), TextAnchor.LowerRight, -14, 17, 190, 46, size: 20);
        buttonOk.Clicked = GivePacks;
        window.AddTitle(Texts.GetUpper(KeyPrefix + "thankyou"), width: 240);
    }

    public void Init(bool hadPlayerPurchased, int packsToGive)
    {
        rewardPanel.Set(Boxes(packsToGive));
        // A paying user reads the text under gui.menu.newupdate.restore, others the one under
        // gui.menu.newupdate.gift.
        reason.Text = Texts.GetUpper(KeyPrefix + (hadPlayerPurchased ? "restore" : "gift"));
    }

    public override void Focus() => EventSystem.Select(buttonOk.Object);

    /// <summary>
    /// Builds the reward for both the preview and the gift, so the two hold the same type of box.
    /// </summary>
    static QuestReward Boxes(int count) => new() { Packs = { [Shop.Box.Shop_Box1] = count } };

    void GivePacks()
    {
        // Checked at each click: with nothing left to refund, the menu just closes.
        if (Migration.Instance.PacksToRefund > 0)
        {
            // Claims first, because the returned count decides how many boxes are given and
            // animated.
            var boxes = Boxes(Migration.Instance.ClaimPacks());
            boxes.Give(animate: true, markAsGiven: true, DropManager.RandomSeed.Common);
            rewardPanel.AnimateFlyingReward(boxes);
        }

        // Also reached when no boxes were given, and a repeated close is accepted without a
        // warning.
        RaiseMenuClosed(warnIfAlreadyClosed: false);
    }
}
