namespace Skelmoor;

/// <summary>Keeps the object's canvas 360 units high, so that a painted picture fills the window.</summary>
sealed class PictureScaler : Component
{
    protected override void OnCreate()
    {
        Fit();
        Screen.Resized += Fit;
    }

    protected override void OnDestroy() => Screen.Resized -= Fit;

    void Fit() => Object.Require<Canvas>().ScaleFactor = Screen.Height / StartBackdrop.Height;
}
