using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Opens the publisher's pages in the browser. Does nothing if the settings have no address.</summary>
public static class PublisherPages
{
    /// <summary>Opens the publisher's page on privacy, or the game's own if there is none.</summary>
    public static void OpenPrivacyURL()
    {
        if (PlatformConstants.HaveValue(PlatformConstants.Keys.PrivacyPolicy))
            Open("PrivacyPolicy");
        else
            MenuManager.Instance.Present<PrivacyPolicyMenu>();
    }

    public static void OpenReviewURL() => Open("WriteReviewAddress");

    public static void OpenTessikURL() => Open("Publisher");

    static void Open(string setting) => NativeSettings.OpenUrl(SettingsFile.GetString("addresses." + setting));
}

public sealed class PrivacyPolicyButton : TKButton
{
    protected override void OnClick()
    {
        Log.Info("Privacy button clicked");
        PublisherPages.OpenPrivacyURL();
    }
}

/// <summary>The same button for the start screen. It is always hidden.</summary>
public sealed class ButtonPreStart : TKButton
{
    protected override void OnEnable() => Object.Active = false;

    protected override void OnClick() => PublisherPages.OpenPrivacyURL();
}

/// <summary>Opens the game's store page. It is always hidden.</summary>
public sealed class FeedbackButton : TKButton
{
    protected override void OnEnable() => Object.Active = false;

    protected override void OnClick() => PublisherPages.OpenReviewURL();
}

public sealed class FollowUsButton : TKButton
{
    protected override void OnClick() => FollowUsView.Show(Object.Canvas!.Object);
}

/// <summary>A small window with a link to the publisher's home page.</summary>
public sealed class FollowUsView : Component
{
    public static void Show(SceneObject canvas) => canvas.AddStretched(nameof(FollowUsView)).Object.Add<FollowUsView>();

    protected override void OnCreate()
    {
        Object.AddFade();
        var window = Object.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, 0, 300, 140);
        window.AddTitle(Texts.GetUpper("followUs.title"));
        window.AddSentence(Texts.Get("followUs.text"), TextAnchor.UpperCenter, 0, -34, width: 260);
        window.AddBlueButton(Texts.GetUpper("followUs.open"), TextAnchor.LowerLeft, 14, 17, 132, 46).Clicked = PublisherPages.OpenTessikURL;
        window.AddGreenButton(Texts.Get("gui.btn.ok"), TextAnchor.LowerRight, -14, 17, 132, 46, size: 20).Clicked = Object.Destroy;
    }
}
