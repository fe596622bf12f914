/*
 * Presents rewards in the forms the game has for them: single cards, a panel and a line for a
 * bundle, and small icons. Reward strings go through QuestReward.Parse, as cards one by one and as
 * a bundle in two styles. The button at the lower right replays the animations on the objects
 * created here and adds nothing new.
 */
namespace Skelmoor.Debugging;

/// <summary>Cards of single rewards, and panels for whole bundles. The button shows their animations again.</summary>
sealed class RewardsPage : WidgetPage
{
    static readonly string[] singleRewards =
    [
        "Coins 250", "item_radio 1", "carpart_BusWheels3 1", "legbox 1", "unit h_farmer",
        "stamina 15", "buff EnergyDrink 1", "unit item_barrel", "Prem 20", "Feature.Seller",
    ];

    /// <summary>
    /// Semicolons separate the rewards, each a name and an amount. Both bundle panels parse this
    /// same text, so their contents match.
    /// </summary>
    const string Bundle = "Coins 1500;Prem 5;xp 40;item_bread 2;item_blood 1;item_glue 1;shop_box1 1";

    public static IEnumerable<NamedPage> Pages => [new("widgets:rewards", () => new RewardsPage())];

    protected override void AddWidgets()
    {
        LoadConfig();

        // ToArray creates the cards now, once. A lazy query would run AddCard again on each press
        // and add new cards to the sheet.
        var cards = singleRewards.Select(AddCard).ToArray();
        var trayPanel = Sheet.AddRect("trays", TextAnchor.LowerLeft, 16, 22, 0, 0).Object.Add<RewardPanel>();
        trayPanel.Set(QuestReward.Parse(Bundle), showInfoButton: true);

        var line = Sheet.AddRect("line", TextAnchor.LowerRight, -16, 66, 0, 0).Object
            .Add(new RewardPanel { Style = RewardPanel.PanelStyle.Line });
        line.Set(QuestReward.Parse(Bundle), showPlusSign: true);

        // The enum's number sets the place, counted leftwards from the right edge: value 3 lands
        // at x -92.
        foreach (var cellReward in Enum.GetValues<Cell.VisualCellReward>())
            Sheet.AddRect("promise", TextAnchor.LowerRight, -8 - 28 * (int)cellReward, 90, 0, 0).Object.Add<RewardIcon>().Set(cellReward);

        ClaimButton.Add(Sheet, TextAnchor.LowerRight, -60, 18, 130, 40).Clicked = () =>
        {
            Array.ForEach(cards, card => card.AppearAnimation());
            trayPanel.AnimateNumbers(lastItemAppearedCallback: null);
            line.AnimateNumbers(lastItemAppearedCallback: null);
        };
    }

    SingleQuestReward AddCard(string reward, int index)
    {
        // Five cards in a row: index 7 is column 2 of row 1, so x is 264 and y is -136.
        var card = SingleQuestReward.Add(Sheet, TextAnchor.UpperLeft, 16 + index % 5 * 124, -8 - index / 5 * 128);
        card.Init(QuestReward.Parse(reward));
        return card;
    }
}
