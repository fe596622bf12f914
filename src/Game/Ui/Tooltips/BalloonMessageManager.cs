using static Skelmoor.Corners;

namespace Skelmoor;

/// <summary>Puts up balloons that explain something. <see cref="FullscreenBalloonMenu"/> has one that a tap anywhere closes.</summary>
public static class BalloonMessageManager
{
    /// <summary>Puts up a balloon that points at its parent.</summary>
    public static BalloonMessage SpawnBalloon(
        string message, SceneObject? parent, CornerType cornerType, bool closeOnClick, float overlap, bool closeOnScroll,
        bool isIndependentUpdate = false) =>
        SpawnBalloon(message, null, parent, cornerType, closeOnClick, overlap, closeOnScroll, isIndependentUpdate);

    /// <param name="positionSource">what the balloon points at; null is the parent</param>
    /// <param name="parent">null leaves it to the caller to place the balloon</param>
    /// <param name="cornerType">the side of the balloon that has the arrow, unless it would hide something there</param>
    /// <param name="overlap">units by which the balloon reaches over the source, or <see cref="BalloonMessage.UsualOverlap"/></param>
    /// <param name="isIndependentUpdate">the balloon comes and goes in a pause too</param>
    public static BalloonMessage SpawnBalloon(
        string message, SceneObject? positionSource, SceneObject? parent, CornerType cornerType, bool closeOnClick, float overlap,
        bool closeOnScroll, bool isIndependentUpdate = false)
    {
        var balloon = BalloonMessage.Template.Make().Require<BalloonMessage>();
        balloon.Init(cornerType, message, closeOnClick, isIndependentUpdate);
        if (parent != null)
            balloon.SetupPosition(positionSource ?? parent, parent, cornerType, overlap);
        if (closeOnScroll)
            balloon.InitCloseOnScroll();
        return balloon;
    }

    /// <summary>Puts up a balloon when it is needed, and closes it when it no longer is.</summary>
    public static void CheckBalloon(bool needBalloon, ref BalloonMessage? currentMessage, Func<BalloonMessage> spawn)
    {
        if (!needBalloon)
        {
            currentMessage?.Close();
            currentMessage = null;
        }
        else if (!currentMessage.Lasts())
        {
            currentMessage = spawn();
        }
    }
}
