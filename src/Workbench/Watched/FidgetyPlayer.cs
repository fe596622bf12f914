using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Plays a fight, by pointer or without one, and fidgets: taps anywhere, scrolls, resizes the window, pauses, and uses buffs, mostly while
/// there is no enemy.
/// </summary>
sealed class FidgetyPlayer
{
    const int FramesBetweenChecks = 20;
    const float FidgetChance = 0.012f, BuffChance = 0.05f, AnswerChance = 0.02f;

    /// <summary>The chance of leaving a pause by key. Any button may end the fight.</summary>
    const float ResumeChance = 0.99f;

    /// <summary>The chance of leaving any other screen by key.</summary>
    const float LeaveChance = 0.3f;

    /// <summary>All keys of a fight except Escape, which has a chance of its own.</summary>
    static readonly Key[] keys =
        [Key.Space, Key.Enter, Key.Left, Key.Right, Key.Up, Key.Down, Key.T, Key.D1, Key.D2, Key.D3, Key.D4, Key.D5, Key.D6];

    readonly GameController battle;
    readonly Dice dice;
    readonly Finger finger;

    /// <summary>Plays the cards by pointer; null if they are played directly.</summary>
    readonly PointerHand? hand;

    /// <summary>Decides about the cards; null in a fight without any.</summary>
    readonly CardPlayer? cards;

    public FidgetyPlayer(GameController battle, Dice dice, Finger finger, int seed)
    {
        this.battle = battle;
        this.dice = dice;
        this.finger = finger;

        if (!battle.HasHiring)
            return;

        hand = dice.Chance(0.5f) ? new PointerHand(battle, finger) : null;

        // without cards if units are placed between the waves
        var deck = battle.BattleMode.IsWaveByWaveGameplay ? [] : battle.BattleMode.Deck;
        cards = new CardPlayer(battle, dice.Pick(CardPlayer.DefaultPolicies), deck, seed, hand);
        cards.Start();
    }

    /// <summary>Whether the player doesn't fidget.</summary>
    public bool IsCalm { private get; init; }

    WaveGameplayController? Waves => (battle.BattleMode as WaveEventController)?.Waves;

    Vector2 RandomPosition => new(dice.Range(0, Screen.Width), dice.Range(0, Screen.Height));

    /// <summary>Plays one frame of the fight.</summary>
    public void Play()
    {
        if (MenuManager.Instance?.CurrentMenu != null)
        {
            HandleScreen();
            return;
        }

        if (Clock.Frame % FramesBetweenChecks == 0)
            HandlePrompts();

        hand?.Move();

        bool isRoadClear = battle.UnitRegister.RightUnits.All(it => it.Type == UnitType.Base);
        if (isRoadClear && dice.Chance(BuffChance))
            TapBuff();
        if (!IsCalm && dice.Chance(FidgetChance))
            Fidget();
    }

    /// <summary>Responds to a screen, or taps anywhere if there is none. Does nothing in most frames.</summary>
    public void HandleScreen()
    {
        if (!dice.Chance(AnswerChance))
            return;

        if (MenuManager.Instance?.CurrentMenu is not { } screen)
        {
            finger.Tap(RandomPosition);
            return;
        }

        bool leaves = dice.Chance(screen is PauseMenu ? ResumeChance : LeaveChance);
        if (leaves || !TapAny(Finger.FindButtons(screen.Object)))
            finger.Press(Key.Escape);
    }

    void HandlePrompts()
    {
        if (Waves is { } waves)
            cards?.PlaceUnitsAndStartWave(waves);

        if (battle.HudOrNull is not { } hud)
            return;

        // a fight of the arena waits until the player begins it
        if (GameController.Settings.Mode == GameController.Mode.PvP && battle.Blocked)
            finger.Press(Key.Enter);
        // the stripes are shown while a character talks; a tap continues
        else if (hud.Stripes.Active && dice.Chance(0.2f))
            finger.Tap(new Vector2(Screen.Width / 2f, Screen.Height / 2f));
        else if (hud.TutorialArrowHireUnit is { Target: not null } arrow)
            hand?.FollowArrow(arrow);
    }

    void Fidget()
    {
        switch (dice.Percent())
        {
            case < 4:
                Screen.Fit(dice.Next(944, 2200), dice.Next(590, 1200));
                break;
            case < 8:
                Game.Instance.SetPaused(true);
                finger.Wait(dice.Next(1, 90));
                Game.Instance.SetPaused(false);
                break;
            case < 28:
                finger.Hold(RandomPosition, dice.Next(0, 8));
                break;
            case < 40:
                finger.Drag(RandomPosition, RandomPosition, dice.Next(2, 20));
                break;
            case < 48:
                Input.Move(RandomPosition);
                Input.Scroll(dice.Next(-3, 4));
                break;
            case < 65:
                finger.Press(dice.Pick(keys));
                break;
            case < 75:
                Pause();
                break;
            case < 87:
                TapBuff();
                break;
            default:
                TapAny(Finger.FindButtons());
                break;
        }
    }

    void Pause()
    {
        finger.Press(Key.Escape);
        finger.Wait(dice.Next(1, 60));
        if (MenuManager.Instance?.CurrentMenu != null)
            finger.Press(Key.Escape);
    }

    void TapBuff()
    {
        if (battle.HudOrNull?.BuffPanel is { } panel)
            TapAny(Finger.FindButtons(panel.Object));
    }

    /// <returns>false if there is none</returns>
    bool TapAny(IEnumerable<Selectable> buttons)
    {
        var all = buttons.ToList();
        if (all.Count > 0)
            finger.Tap(Finger.GetCenter(dice.Pick(all).Object));

        return all.Count > 0;
    }
}
