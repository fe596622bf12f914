/*
 * Builds the card's objects once and keeps them in fields. Add creates the card and runs Build,
 * which must come before Init, because Init hands these elements to a RefreshHelper. The portrait
 * and the stars aren't part of Build: ShowPortrait and SetStarParticlesActive create them under
 * the icon when a refresh asks for them.
 */
namespace Skelmoor;

/// <summary>The light in the centre, with the picture in front, the type above, and the amount or name below.</summary>
public sealed partial class SingleQuestReward
{
    public static readonly Vector2 Size = new(112, 124);

    /// <summary>
    /// ScaleIcon keeps the longer side of an icon between the last two: a side of 80 is multiplied
    /// by 58 / 80 = 0.725, and one of 40 by 52 / 40 = 1.3.
    /// </summary>
    const float TurnSeconds = 36, LightSize = 1.7f, MinIconSize = 52, MaxIconSize = 58;

    Rect lightScale = null!;
    Image itemLight = null!;
    Image itemIcon = null!;
    Image carPartBg = null!;
    Animator itemIconAnimator = null!;

    // Most cards need neither of these panels, so they are created on first use.
    TemplateInstance rewardPanelInstance = null!;
    TemplateInstance smallCharacteristicInstance = null!;
    TextV2 topTitle = null!;
    TextV2 bottomTitle = null!;
    TextV2 debugTitle = null!;
    SceneObject? portrait;
    SceneObject? starParticles;

    /// <summary>Adds an empty card, which <see cref="Init"/> fills.</summary>
    public static SingleQuestReward Add(SceneObject parent, TextAnchor anchor, float x, float y)
    {
        var card = parent.AddRect("reward card", anchor, x, y, Size.X, Size.Y).Object.Add<SingleQuestReward>();
        card.Build();
        return card;
    }

    void Build()
    {
        // The outer object takes each reward's own light scale, and the rays inside keep
        // LightSize, so the two multiply: 0.5 gives 0.85.
        lightScale = AddAnchor(Object, "light", 0);
        itemLight = AddAnchor(lightScale.Object, "rays", 0).Object.Add(new Image { IsRaycastTarget = false });
        itemLight.Object.Scale = new Vector2(LightSize);
        // Linear easing hides the seam between loops, and the unscaled clock keeps the light
        // turning while game time is slowed or stopped.
        itemLight.Object.TweenAngle(-360, TurnSeconds).WithEase(Ease.Linear).WithLoops().On(TweenClock.Unscaled);

        carPartBg = Object.AddIcon("rewards/part-backdrop", TextAnchor.MiddleCenter, 0, 0, scale: 1.6f);
        itemIcon = AddAnchor(Object, "icon", 0).Object.Add(new Image { IsRaycastTarget = false });

        // Hangs under the icon, so it follows the icon's scale and bounce. Hidden at first, as
        // only rewards with an animator use it.
        var figure = AddAnchor(itemIcon.Object, "figure", 0).Object;
        figure.Active = false;
        itemIconAnimator = figure.Add<Animator>();
        figure.Add<FigureRenderer>();

        topTitle = Object.AddCaption("", TextAnchor.MiddleCenter, 0, 50, Size.X, size: 12, TextColorPalette.Title);

        // These three bounce. Each has its own parent, so that it comes to rest at 0.
        var below = AddAnchor(Object, "below", -47).Object;
        rewardPanelInstance = AddAnchor(below, "amount", 0).Object
            .Add(new TemplateInstance { Template = RewardPanel.Template, InstantiateOnCreate = false, KeepOwnRect = true });

        // The scale is on this extra parent, which the RefreshHelper isn't given. It also enlarges
        // the bounce of the child, from 2 to 2.8.
        var bonuses = AddAnchor(below, "adds", 0).Object;
        bonuses.Scale = new Vector2(1.4f);
        smallCharacteristicInstance = AddAnchor(bonuses, "stats", 0).Object.Add(new TemplateInstance
        {
            Template = SmallCharacteristicsPanelsList.Template,
            InstantiateOnCreate = false,
            KeepOwnRect = true,
        });

        // Init takes the caption's direct parent as the part that bounces, so nothing may be put
        // between the two.
        bottomTitle = AddAnchor(below, "name", 0).Object.AddCaption("", TextAnchor.MiddleCenter, 0, 0, Size.X, size: 12);
        debugTitle = Object.AddSentence("", TextAnchor.LowerCenter, 0, 0, paletteIndex: TextColorPalette.FaintNote);
    }

    static Rect AddAnchor(SceneObject parent, string name, float y) => parent.AddRect(name, TextAnchor.MiddleCenter, 0, y, 0, 0);

    /// <summary>Shows a unit's animated tile; null removes it.</summary>
    void ShowPortrait(SkinnedCreature? unit)
    {
        // The old tile goes first, so a reused card has at most one.
        portrait?.Destroy();
        portrait = unit == null ? null : Portrait.AddTile(itemIcon.Object, unit.Value, TextAnchor.MiddleCenter, 0, 0, scale: 1.25f);
    }

    void SetStarParticlesActive(bool areNeeded)
    {
        // Created at first need, then only switched on and off.
        if (areNeeded && starParticles == null)
        {
            starParticles = itemIcon.Object.AddRect("stars", TextAnchor.MiddleCenter, 0, 0, 44, 44).Object;
            starParticles.Add(new StarParticles { Size = 0.5f });
        }

        starParticles?.Active = areNeeded;
    }
}
