/*
 * Stages the introduction of one unit: lights and an animated figure on the left, and a card on
 * the right that stays invisible until the figure's greeting ends. PresentUnit clears the previous
 * scene, builds the new one and starts a chain: greeting, card fade, then onPresented. ResetState
 * undoes it all, and also runs when the component is disabled.
 */
using Rarity = Skelmoor.CreatureTemplate.CreatureRarity;

namespace Skelmoor;

/// <summary>Introduces one new unit: it demonstrates its actions, then its card fades in.</summary>
public sealed class UnitGreeting : Component
{
    const float UnitX = -128, FeetY = -88, CardWidth = 250, CardFadeSeconds = 0.5f;

    /// <summary>Whether the unit is still demonstrating its actions, or its card is still fading in.</summary>
    public bool IsPresentationActive { get; private set; }

    /// <param name="onPresented">called when the card has appeared</param>
    public void PresentUnit(SkinnedCreature unit, Action onPresented)
    {
        ResetState();
        IsPresentationActive = true;
        // Stays in force after the card has appeared, until ResetState pops it under the same
        // name.
        FpsManager.Instance.PushHighFps(nameof(UnitGreeting));

        var creature = UnitsManager.GetTemplate(unit.CreatureType);
        bool isRare = Colors.IsRareOrHigher(creature.Rarity);
        var light = Game.LightsStorage.Get(isRare ? LightsStorage.Color.Magenta : LightsStorage.Color.LightBlue);
        Object.AddRays(light, TextAnchor.MiddleCenter, UnitX, 0, size: 400);
        Object.AddIcon("ui/glow", TextAnchor.MiddleCenter, UnitX, -8, scale: 4).Color = Color.FromHex(isRare ? "f08cff80" : "7fe0ff80");
        Object.AddRect("sparkles", TextAnchor.MiddleCenter, UnitX, 0, 230, 230).Object.Add<StarParticles>();

        var image = UnitAnimatedImage.Add(Object, TextAnchor.MiddleCenter, UnitX, FeetY, scale: 3.6f);
        var card = AddCard(unit, creature, isRare);
        // Must come before PlayGreeting, which starts one routine per figure. Without figures,
        // nothing would report the end, and the card would stay invisible.
        image.SetUnit(unit);
        // A unit whose greeting has no playable clip reports the end without waiting, so its card
        // fades in right away.
        image.PlayGreeting(_ => card.TweenOpacity(1, CardFadeSeconds).OnComplete(() =>
        {
            // Cleared before the callback, so that onPresented sees a finished presentation and
            // can start the next one without its flag being reset here.
            IsPresentationActive = false;
            onPresented();
        }));
        SoundManager.TryPlayOn<SoundsMap>(it => it.GainRankOrUnit());
    }

    CanvasGroup AddCard(SkinnedCreature unit, CreatureTemplate creature, bool isRare)
    {
        const float textWidth = CardWidth - 32;
        bool isItem = UnitsManager.IsHumanItem(unit.CreatureType);
        string kind = isItem ? "item" : "person";
        // A skin takes precedence over the other kinds: an item with Skin 2 is announced as a
        // skin.
        if (unit.Skin > 0)
            kind = "skin";

        // Belongs to the scene and not to the card, so it can be read during the greeting, while
        // the note at the card's foot only appears with the card.
        Object.AddCaption(Texts.Get("gui.menu.greeting." + kind), TextAnchor.UpperCenter, 0, -30, maxWidth: 560, size: 20);

        var card = Object.AddRect("card", TextAnchor.MiddleCenter, 140, -4, CardWidth, 146).Object;
        var window = card.AddWindow(TextAnchor.MiddleCenter, 0, 0, CardWidth, 146);
        window.AddTitle(UnitsManager.GetLocalizedName(unit).ToLocalUpper(), textWidth);
        UnitTypeImage.Add(window, TextAnchor.UpperLeft, 36, -43, scale: 1.8f).SetUnit(creature);
        window.AddCaption(Texts.Get("gui.menu.upgrade.FightCategory." + creature.FightCategory),
            TextAnchor.UpperLeft, 60, -35, textWidth - 44, size: 15);

        // A creature without a rarity gets an empty caption instead of a text lookup for "None".
        string rarityName = creature.Rarity == Rarity.None ? "" : Texts.Get("gui.menu.upgrade.Rarity." + creature.Rarity);
        var rarity = window.AddCaption(rarityName, TextAnchor.UpperLeft, 60, -52, textWidth - 44, size: 12, TextColorPalette.OwnColors);
        rarity.Color = Color.FromHex(isRare ? "f08cff" : "7fe0ff");
        rarity.OutlineColor = Colors.DarkOutlineText;
        window.AddPaper(TextAnchor.LowerCenter, 0, 17, textWidth + 4, 60)
            .AddSentence(Texts.Get("unit.description." + unit.CreatureType),
                TextAnchor.MiddleCenter, 0, 1, textWidth - 16, TextColorPalette.OnPaper);
        card.AddSentence(Texts.Get("gui.menu.greeting.goOn"), TextAnchor.LowerCenter, 0, -18, paletteIndex: TextColorPalette.Note);

        return card.Add(new CanvasGroup { Opacity = 0, BlocksRaycasts = false });
    }

    /// <summary>
    /// Destroys all children of this object, so nothing lasting may be placed under it. It also
    /// runs before the first presentation, when there is no high frame rate of its own to pop.
    /// </summary>
    public void ResetState()
    {
        Object.DestroyChildren();
        IsPresentationActive = false;
        FpsManager.Instance.PopFps(nameof(UnitGreeting));
    }

    protected override void OnDisable() => ResetState();
}
