namespace Skelmoor;

/// <summary>A button that offers a reward for an advert. The panel shows the advert on <see cref="Clicked"/>.</summary>
public sealed class WatchVideoButton : TKButton
{
    public enum TextType { Get, Watch, SpeedUp }

    static readonly string[] captionKeys = ["btn.get", "btn.watch", "gui.btn.speedup"];

    TextType textType;

    public event Action Clicked = delegate { };

    /// <summary>Adds the button, which needs at least 122 x 46 units.</summary>
    public static WatchVideoButton Add(
        SceneObject parent, TextType textType, TextAnchor anchor, float x, float y, float width, float height)
    {
        string caption = Texts.GetUpper(captionKeys[(int)textType]);
        return parent.AddAdvertButton(caption, anchor, x, y, width, height).Object.Add(new WatchVideoButton { textType = textType });
    }

    protected override void OnClick()
    {
        Log.Info($"WatchVideoButton.OnButtonClicked {textType}");
        Clicked();
    }
}
