using static Skelmoor.Corners;

namespace Skelmoor;

/// <summary>Shows balloons that explain something. <see cref="FullscreenBalloonMenu"/> shows one that a tap anywhere closes.</summary>
public static class BalloonMessageManager
{
    /// <summary>Shows a balloon that points at its parent.</summary>
    public static BalloonMessage SpawnBalloon(
        string message, SceneObject? parent, CornerType cornerType, bool closeOnClick, float overlap, bool closeOnScroll,
        bool isIndependentUpdate = false) =>
        SpawnBalloon(message, positionSource: null, parent, cornerType, closeOnClick, overlap, closeOnScroll, isIndependentUpdate);

    /// <param name="positionSource">the element that the balloon points at; null is the parent</param>
    /// <param name="parent">null if the caller will position the balloon</param>
    /// <param name="cornerType">preferred side of the balloon for the arrow</param>
    /// <param name="overlap">units by which the balloon overlaps the source, or <see cref="BalloonMessage.DefaultOverlap"/></param>
    /// <param name="isIndependentUpdate">whether the balloon is also animated during a pause</param>
    public static BalloonMessage SpawnBalloon(
        string message, SceneObject? positionSource, SceneObject? parent, CornerType cornerType, bool closeOnClick, float overlap,
        bool closeOnScroll, bool isIndependentUpdate = false)
    {
        var balloon = BalloonMessage.Template.Create().Require<BalloonMessage>();
        balloon.Init(cornerType, message, closeOnClick, isIndependentUpdate);

        if (parent != null)
            balloon.SetupPosition(positionSource ?? parent, parent, cornerType, overlap);
        if (closeOnScroll)
            balloon.InitCloseOnScroll();

        return balloon;
    }

    /// <summary>Shows or closes a balloon depending on whether it is needed.</summary>
    public static void CheckBalloon(bool needBalloon, ref BalloonMessage? currentMessage, Func<BalloonMessage> spawn)
    {
        if (!needBalloon)
        {
            currentMessage?.Close();
            currentMessage = null;
        }
        else if (!currentMessage.IsValid())
        {
            currentMessage = spawn();
        }
    }
}
