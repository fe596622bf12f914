namespace Skelmoor;

/// <summary>
/// Shows brief messages, for example that something is missing or was saved. A message sent between two scenes is shown in the next one.
/// </summary>
public sealed class WarningMessageManager : Component
{
    public enum Resource { Fuel, Stars }

    const float DefaultShowTime = 0.5f;

    /// <summary>Maximum width of a message, so that it fits the narrowest screen.</summary>
    const float TextWidth = 470;

    static WarningMessageManager? instance;
    static Action? queuedMessage;

    WarningMessage message = null!;

    /// <summary>Adds the place for messages, slightly above the centre of a canvas.</summary>
    public static WarningMessageManager Add(SceneObject canvas) => canvas.AddStretched("warnings").Object.Add<WarningMessageManager>();

    protected override void OnCreate()
    {
        instance = this;

        var root = Object.AddRect("message", TextAnchor.MiddleCenter, 0, 40, 0, 0).Object;
        message = root.Add(new WarningMessage
        {
            Shade = AddShade(root),
            CanvasGroup = root.Add(new CanvasGroup { BlocksRaycasts = false }),
            Message = root.AddCaption("", TextAnchor.MiddleCenter, 0, 0, TextWidth, size: 20),
        });

        root.Active = false;
    }

    /// <summary>Adds the shade behind the text, with an end on each side where it fades.</summary>
    static Rect AddShade(SceneObject root)
    {
        const float height = 30, endWidth = 24;
        var color = Color.FromHex("1d1720");
        var shade = root.AddRect("shade", TextAnchor.MiddleCenter, 0, 0, 0, height);
        shade.Object.Add(new ImageWithoutTexture { Color = color });
        shade.Object.AddRect("left end", TextAnchor.MiddleLeft, -endWidth, 0, endWidth, height).Object
            .Add(new ImageGradient { Color = color, Part = ImageGradient.LeftHalf });
        shade.Object.AddRect("right end", TextAnchor.MiddleRight, endWidth, 0, endWidth, height).Object
            .Add(new ImageGradient { Color = color, Part = ImageGradient.RightHalf });

        return shade;
    }

    protected override void OnStart()
    {
        queuedMessage?.Invoke();
        queuedMessage = null;
    }

    /// <param name="showTime">seconds for which the text stays still; a long one stays until it can be read</param>
    public static void ShowMessage(string messageText, float showTime = DefaultShowTime, bool small = false)
    {
        if (instance.Exists())
            instance.DoShowMessage(messageText, showTime, small);
        else
            queuedMessage = () => instance!.DoShowMessage(messageText, showTime, small);
    }

    public static void ShowMessageNotEnoughResource(InGameCurrencies currencyType) => ShowMessageNotEnoughResource(currencyType.ToString());

    public static void ShowMessageNotEnoughResource(Resource resourceType) => ShowMessageNotEnoughResource(resourceType.ToString());

    public static void ShowMessageNotEnoughResource(string resourceName) =>
        ShowMessage(Texts.Get("gui.warning.no." + resourceName));

    /// <summary>Hides the current message, so that it doesn't cover a screen that has nothing to do with it.</summary>
    public static void HideMessage()
    {
        if (instance.Exists())
            instance.message.Hide();
    }

    public void DoShowMessage(string messageText, float showTime, bool small)
    {
        Log.Info($"WarningMessageManager.ShowMessage '{messageText}'");
        Object.SiblingIndex = int.MaxValue;
        message.Init(messageText, showTime, small);
        SoundManager.TryPlayOn<SoundsMap>(it => it.PlayWarning());
    }
}
