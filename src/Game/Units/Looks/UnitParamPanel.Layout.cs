namespace Skelmoor;

/// <summary>The icon and name on the left, then the value, and a plate with the change on the right.</summary>
public sealed partial class UnitParamPanel
{
    public const float Height = 23;

    const float NextValueWidth = 46, MergeSeconds = 0.5f, FlashSeconds = 0.3f;

    static readonly Color worseColor = Color.FromHex("86090e");

    Image icon = null!;
    Caption caption = null!;
    TextV2 currentValue = null!;
    TextV2 nextValue = null!;
    Image bgParam = null!;
    Button? fortuneButton;

    /// <summary>Adds a row, empty until one of the <c>Init</c> methods is called.</summary>
    /// <param name="isStriped">whether it has a darker background</param>
    public static UnitParamPanel Add(SceneObject parent, TextAnchor anchor, float x, float y, float width, bool isStriped = false)
    {
        var row = parent.AddRect("parameter", anchor, x, y, width, Height).Object;
        if (isStriped)
            row.AddRowStripe(TextAnchor.MiddleCenter, 0, 0, width, Height).Require<Image>().IsRaycastTarget = false;

        return row.Add(new UnitParamPanel
        {
            icon = row.AddIcon("icons/icon_health", TextAnchor.MiddleLeft, 13, 0, scale: 1.2f),
            caption = row.AddCaption("", TextAnchor.MiddleLeft, 27, 0, width - NextValueWidth - 68, size: 11, TextColorPalette.Sentence),
            bgParam = row.AddImprovementPlate(TextAnchor.MiddleRight, -2, 0, NextValueWidth, Height - 3).Require<Image>(),
            currentValue = row.AddBold("", TextAnchor.MiddleRight, -NextValueWidth - 10, 0, size: 15),
            nextValue = row.AddBold("", TextAnchor.MiddleRight, -NextValueWidth / 2 - 2, 0, size: 15),
        });
    }

    protected override void OnCreate() => nextValue.Alignment = TextAnchor.MiddleCenter;

    /// <summary>Lets a click on the icon explain luck, which has no visible effect in battle.</summary>
    void ExplainFortune()
    {
        if (fortuneButton == null)
        {
            icon.AddTooltip(() => Texts.Get(KeyPrefix + "Fortune.about"));
            fortuneButton = icon.Object.Require<Button>();
        }

        fortuneButton.Enabled = true;
        icon.IsRaycastTarget = true;
    }

    /// <summary>Slides the change into the value and flashes the icon. The caller sets the new value afterwards.</summary>
    /// <param name="onCompleteIfNextValueNotEmpty">called only if there was a change to show</param>
    public void AnimateUpgrade(Action? onComplete, Action? onCompleteIfNextValueNotEmpty = null)
    {
        if (!HaveNextLevelText)
        {
            onComplete?.Invoke();
            return;
        }

        var home = nextValue.Rect.AnchoredPosition;
        var besideValue = currentValue.Rect.AnchoredPosition - new Vector2(8, 0);
        new Sequence()
            .Append(nextValue.Rect.TweenAnchoredPosition(besideValue, MergeSeconds).WithEase(Ease.InOutQuad))
            .AppendCallback(() =>
            {
                SetNextValueText(0);
                nextValue.Rect.AnchoredPosition = home;
                icon.Mix = Color.White;
            })
            .Append(Tweener.To(() => Color.White, mix => icon.Mix = mix, Colors.TransparentWhite, FlashSeconds))
            .LinkedTo(Object)
            .OnComplete(() =>
            {
                onComplete?.Invoke();
                onCompleteIfNextValueNotEmpty?.Invoke();
            });
    }
}
