namespace Skelmoor;

/// <summary>
/// Animates the crafting: the items fly into the machine, and a chest comes out. Nothing is used up before the chest appears.
/// </summary>
public sealed partial class TraderCraftPanel : IFrameHandler
{
    const float ItemDelay = 0.15f, SoundDelay = 0.53f, SpawnChestDelay = 1.17f;
    const int SquashCount = 6;

    Sequence? sequence;
    SceneObject? fade;
    ChestPlace? chestPlace;

    public event Action CraftAnimationStarted = delegate { };
    public event Action CraftAnimationFinished = delegate { };

    public bool IsAnimating { get; private set; }
    public bool IsChestActive => chestPlace != null;

    void StartAnimation()
    {
        IsAnimating = true;
        CraftAnimationStarted();
        ParentMenu.Lock();
        EventSystem.Select(null);
        buttonCraft.RequireGlow = false;
        Disabler.SetUIElementGrayscale(buttonCraft.Object, true);

        sequence = new Sequence().LinkedTo(Object);
        foreach (var (i, (slot, statPanel)) in slots.Index())
        {
            sequence.InsertCallback(i * ItemDelay, () =>
            {
                statPanel.Object.Active = false;
                var funnel = new Vector3(machine.Rect.ToWorld(new Vector2(0.4f + 0.1f * i, 0.9f)), machine.Object.WorldDepth);
                slot.AnimateItem(funnel, setInvisible: false, () => OnItemLanded(isLast: i == slots.Count - 1));
            });
        }
    }

    void OnItemLanded(bool isLast)
    {
        if (!IsAnimating)
            return;

        machine.Object.Require<Blinker>().Blink();
        if (!isLast)
            return;

        wheel.Object.Angle = 0;
        sequence = new Sequence().LinkedTo(Object)
            .Insert(0, wheel.Object.TweenAngle(-1080, SpawnChestDelay).WithEase(Ease.InQuad))
            .Insert(0, Tweener.FromTo(0, 1, SquashMachine, SpawnChestDelay).WithEase(Ease.InQuad))
            .InsertCallback(SoundDelay, () => SoundManager.TryPlayOn<SoundsMap>(it => it.Craft()))
            .OnComplete(SpawnChest);
    }

    void SquashMachine(float progress)
    {
        float squash = 0.1f * MathF.Sin(progress * SquashCount * MathF.Tau);
        machine.Object.Scale = new Vector2(1 + squash, 1 - squash);
    }

    void SpawnChest()
    {
        ParentMenu.Unlock();
        fade = ParentMenu.Object.AddStretched("crafted").Object;
        fade.Add<Image>();
        fade.Add<BlurFade>().RenderBlur();
        fade.Add(new Button { Clicked = OnCraftRewardFadeClicked });

        var hint = fade.AddCaption(Texts.GetUpper("gui.menu.pack.next"), TextAnchor.LowerCenter, 0, 16, maxWidth: 400, size: 12);
        chestPlace = ChestPlace.Add(fade);
        chestPlace.AllChestsOpened += () => hint.Text = Texts.GetUpper("gui.menu.pack.collect");
        chestPlace.Prepare();
        chestPlace.GiveRewardAndSpawnChests([CraftingController.Craft(InsertedItems)], [Vector3.Zero], DropManager.RandomSeed.Common);
    }

    /// <summary>Takes back the keyboard focus after a click on the chest, so that Space still works.</summary>
    public void OnFrame()
    {
        if (fade != null && KeyboardNavigation.Menu == ParentMenu && EventSystem.Selected != fade)
            EventSystem.Select(fade);
    }

    void OnCraftRewardFadeClicked()
    {
        if (chestPlace!.DidOpenAllChests)
            EndAnimation(immediate: false);
        else
            chestPlace.OpenNextItem();
    }

    /// <summary>Ends the animation, if any, and gives the player the contents of the chest.</summary>
    /// <param name="immediate">whether the screen is closing, possibly before the chest was opened</param>
    public void EndAnimation(bool immediate)
    {
        if (!IsAnimating)
            return;

        IsAnimating = false;
        TweenUtils.KillAndNull(ref sequence);
        // Gives the machine its normal shape.
        SquashMachine(progress: 0);

        if (immediate)
            chestPlace?.OpenNextItem();

        chestPlace?.SendAllRewards(immediate: true);
        fade?.Destroy();
        fade = null;
        chestPlace = null;

        // The screen is still locked if the chest hasn't appeared yet.
        ParentMenu.Unlock();
        Clear(isInUse: true);
        CraftAnimationFinished();
    }
}
