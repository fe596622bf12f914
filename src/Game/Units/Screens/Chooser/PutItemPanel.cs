/*
 * Builds and fills a row that shows one entry and reports clicks on it. OnCreate makes the fixed
 * parts once, and Init then fills them from an entry, so Init must run before ItemObject is read
 * or a click is handled. After that, the entry itself calls back into the row whenever its count
 * is set, and only the count text follows.
 */
namespace Skelmoor;

/// <summary>One row of the item chooser: picture, name, count, bonus, and optionally the chance of finding it.</summary>
public sealed partial class PutItemPanel : Component
{
    public const float PanelDefaultWidth = 142, PanelDefaultHeight = 44;

    /// <summary>Hides the chance.</summary>
    public const int HiddenChance = -1;

    const float TextLeft = 43, PictureSize = 25;
    const int MaxStats = 3;

    static readonly Color selectedColor = Color.FromHex("a8e66a70");

    public static readonly Template Template = new("item row", it => it.Add<PutItemPanel>());

    Image background = null!;
    TextV2 nameText = null!;
    TextV2 countText = null!;
    TextV2 chanceText = null!;
    SmallCharacteristicPanel[] statPanels = null!;

    /// <summary>
    /// Starts as an empty delegate, so a click needs no null check when nobody listens.
    /// </summary>
    public event Action<PutItemPanel> PanelClicked = delegate { };

    /// <summary>What the panel offers, with its count.</summary>
    public CollectableItemsWrapper ItemObject { get; private set; } = null!;

    public Image ItemIcon { get; private set; } = null!;

    protected override void OnCreate()
    {
        Object.Add<Rect>().SizeDelta = new Vector2(PanelDefaultWidth, PanelDefaultHeight);
        background = Object.Add(new Image { Sprite = Assets.GetSprite("ui/panel-raised") });
        Object.Add(new Button { Clicked = () => PanelClicked(this) });
        Object.Add<OnClickSound>();

        var slot = Object.AddIcon("ui/slot-filled", TextAnchor.MiddleLeft, 22, 0.5f).Object;
        ItemIcon = slot.AddRect("thing", TextAnchor.MiddleCenter, 0, 1, PictureSize, PictureSize).Object
            .Add(new Image { PreservesAspect = true, IsRaycastTarget = false });
        nameText = Object.AddCaption("", TextAnchor.UpperLeft, 0, 0, PanelDefaultWidth - TextLeft - 6, size: 10);
        countText = Object.AddBold("", TextAnchor.LowerRight, -7, 15, size: 10);
        // Has the same place as the count, so one of the two should be blank.
        // SetPossibleMissionRewards gives its entries a count of 1, which shows no count beside
        // the chance.
        chanceText = Object.AddBold("", TextAnchor.LowerRight, -7, 15, size: 12, TextColorPalette.Title);
        statPanels = [.. Enumerable.Range(0, MaxStats).Select(AddStat)];
    }

    SmallCharacteristicPanel AddStat(int index) =>
        SmallCharacteristicPanel.Add(Object, TextAnchor.LowerLeft, TextLeft + index * SmallCharacteristicPanel.Width, 9);

    public void Init(CollectableItemsWrapper itemObject, bool selected, int chance)
    {
        ItemObject = itemObject;
        // An entry holds a single callback, so if two panels show the same entry, the one
        // initialised last gets its count changes.
        itemObject.OnCountChange = ChangeItemCountText;
        ItemIcon.Sprite = itemObject.Sprite;
        background.Mix = selected ? selectedColor : Color.Clear;
        nameText.Text = itemObject.LocalizationName;
        // Only a negative chance is hidden; 0 is shown as a percentage. A chance of 35 is passed
        // on as 0.35.
        chanceText.Text = chance >= 0 ? LocalizationManager.Instance.Percent(chance / 100f) : "";
        ChangeItemCountText();

        if (itemObject.Item is { } item)
            SmallCharacteristicPanel.InitUnitParamPanels(item, statPanels);
        else if (itemObject.Mode == WrapperMode.CarPart)
            SmallCharacteristicPanel.InitUnitParamPanels(itemObject.Part, statPanels);
        else
            SmallCharacteristicPanel.ToggleObjectsByUsed(statPanels, 0);

        // for a paint, for example
        bool isNameAlone = !statPanels[0].Object.Active && countText.Text == "" && chanceText.Text == "";
        // Depends on the stat panels and both texts, so it must come after they are set. A lone
        // name goes to -44 / 2 = -22, the middle of the row, any other to -13. A later count
        // change doesn't move it.
        nameText.Rect.AnchoredPosition = new Vector2(TextLeft, isNameAlone ? -PanelDefaultHeight / 2 : -13);
    }

    /// <summary>
    /// Reads ItemObject, which Init must therefore set first. Counts of 0 and 1 give no text, 2
    /// gives "x 2".
    /// </summary>
    void ChangeItemCountText() => countText.Text = ItemObject.Count < 2 ? "" : $"x {ItemObject.Count}";
}
