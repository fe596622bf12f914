/*
 * Shows a single chooser row above a point in the world and fades it in and out. Add builds it
 * inactive, ShowPanel fills, moves and shows it, and HidePanel fades it out and then deactivates
 * it. Both share one fade.
 */
namespace Skelmoor;

/// <summary>Names one item for as long as the player holds its picture.</summary>
public sealed class PutItemPanelOne : Component
{
    const float FadeTime = 0.1f;

    PutItemPanel panel = null!;
    CanvasGroup group = null!;
    Motion? fade;

    /// <summary>Hidden at first.</summary>
    public static PutItemPanelOne Add(SceneObject parent)
    {
        var it = parent.AddRect("held item", TextAnchor.MiddleCenter, 0, 0, 0, 0).Object.Add<PutItemPanelOne>();
        it.group = it.Object.Add(new CanvasGroup { CatchesPointer = false });
        it.panel = PutItemPanel.Template.Make(it.Object).Get<PutItemPanel>()!;
        it.panel.Object.Rect!.Hang(TextAnchor.LowerCenter, 0, 0);
        it.Object.Active = false;
        return it;
    }

    /// <param name="position">in the world; the panel stands over it</param>
    public void ShowPanel(CollectableItem item, int count, Vector2 position)
    {
        Object.Active = true;
        Object.WorldPosition = new Vector3(position, Object.WorldPosition.Z);
        panel.Init(new PutItemPanel.CollectableItemsWrapper(item, count), selected: false, PutItemPanel.NoChance);
        group.Opacity = 0;
        FadeTo(1);
    }

    public void HidePanel() => FadeTo(0).OnComplete(() => Object.Active = false);

    Motion FadeTo(float opacity)
    {
        // Without this, a fade-out still running when ShowPanel is called would work against the
        // new fade and then deactivate the panel.
        TweenUtils.KillAndNull(ref fade);
        return fade = group.TweenOpacity(opacity, FadeTime);
    }
}
