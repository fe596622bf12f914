using Skelmoor.Debugging;

namespace Skelmoor.Tests;

public sealed class XmasEventTests : BattleTest
{
    static XmasEventController Mode => (XmasEventController)Battle.BattleMode;

    [Fact]
    public void Survivors_return_to_their_cells_and_the_attempt_ends_when_nobody_is_left()
    {
        XmasPage.PrepareBattle();
        BeginWithSettings();
        ((MinivanBehaviour)Battle.HumanBase).InitHealth(health: 9999, shield: 0);

        int rounds = 0, survivorCount = 0;
        while (true)
        {
            // the player places people before each wave
            Until(() => Mode.Waves is { IsInStrategyMode: true } || !Battle.IsInProgress, seconds: 200);
            if (!Mode.Waves.IsInStrategyMode)
                break;

            Assert.True(++rounds < 40);

            var grid = Mode.Waves.Cells;
            // a survivor blocks his cell
            foreach (var cell in grid.Cells.Where(it => it.Blocked))
            {
                survivorCount++;
                Assert.Contains(Battle.LeftTeam.TeamUnits.OfType<CommonUnitBehaviour>(), it =>
                    it.CreatureType == cell.Unit.CreatureType && it.BattleUnit.VisualOffset == Vector2.Zero
                    && it.XZ == Mode.Waves.Parameters.GetUnitPositionForSpawn(cell.Index));
            }

            foreach (var card in Mode.Waves.Buttons)
                grid.Put(card, grid.Cells.Last(it => it.Unit.IsNone));

            Mode.Waves.StartBattle();
            // as in a crowd
            foreach (var person in Battle.LeftTeam.TeamUnits.OfType<CommonUnitBehaviour>())
                person.BattleUnit.VisualOffset = new Vector2(20, 0);
        }

        Assert.True(survivorCount > 0);
        Assert.True(Mode.Waves.CurrentWave > 0);
        Assert.True(Mode.EventCounters[0].ScoreInCurrentBattle > 0);
        Assert.DoesNotContain("van", Mode.BattleEndReason);
        Until(() => Battle.HasLosingBaseCollapsed);
    }

    /// <summary>One of these people rises again after his death, and one card brings two people.</summary>
    [Theory]
    [InlineData(CreatureType.h_naked)]
    [InlineData(CreatureType.h_glenn)]
    [InlineData(CreatureType.h_agent)]
    public void The_water_paid_for_a_person_is_refunded_once_when_he_cannot_rise_again(CreatureType person)
    {
        XmasPage.PrepareBattle();
        UnitsManager.Instance.SetUnitOwned(person);
        BeginWithSettings();
        WaitForPlacing();

        var water = Battle.LeftTeam.WaterManager.Water;
        int before = water.Resource;
        Mode.Waves.Cells.Put(Mode.Waves.Buttons.First(it => it.Unit.CreatureType == person), Mode.Waves.Cells.Cells[2]);
        Mode.Waves.StartBattle();
        Seconds(2);

        int price = before - water.Resource;
        Assert.True(price > 0);

        // emptied, so that no water is lost at the limit
        water.Resource = 0;

        // people who rise again are killed again
        for (int i = 0; i < 20; i++)
        {
            foreach (var unit in Battle.LeftTeam.TeamUnits.OfType<CommonHumanBehaviour>().Where(it => !it.IsDead).ToList())
                AttackManager.DoAttack(unit, unit, 9999, DamageType.Melee, 1);

            Seconds(0.5f);
        }

        Assert.Equal(price, water.Resource);
    }

    [Fact]
    public void A_wave_is_won_at_once_although_a_dead_zombie_would_rise_again()
    {
        BeginWave(0);

        Put(CreatureType.z_undead, 0);
        foreach (var enemy in Battle.RightTeam.TeamUnits.Concat(Battle.NeutralTeam!.TeamUnits).ToList())
            Kill(enemy);

        Until(() => Mode.Waves.CurrentWave == 1, seconds: 6);
    }

    [Fact]
    public void Zombies_that_came_to_the_van_of_a_beaten_rival_turn_to_the_player()
    {
        BeginWave(0);

        var zombie = Put(CreatureType.z_naked, 172);
        Assert.Equal(1, zombie.MoveDirectionX);
        foreach (var person in Battle.RightTeam.TeamUnits.OfType<CommonUnitBehaviour>().ToList())
            Kill(person);

        Until(() => zombie.MoveDirectionX == -1, seconds: 5);
    }

    [Fact]
    public void The_van_of_the_last_beaten_rival_leaves_intact()
    {
        BeginWave(WeeklyEventManager.Instance.Config.Xmas.Waves.Count - 1);

        foreach (var enemy in Battle.RightTeam.TeamUnits.Concat(Battle.NeutralTeam!.TeamUnits).ToList())
            Kill(enemy);

        Until(() => !Battle.IsInProgress);
        var van = Battle.Object.GetInChildren<Minivan>().Single(it => it.Spawner.Team == UnitTeam.Right);
        Assert.Equal((CommonCar.State.MoveBack, false), (van.CarState, van.Presenter.IsBroken));
    }

    /// <summary>Begins a battle at this wave, with one person.</summary>
    static void BeginWave(int index)
    {
        XmasPage.PrepareBattle();
        BeginWithSettings();
        WaitForPlacing();
        Mode.Waves.CurrentWave = index;
        Mode.Waves.Cells.Put(Mode.Waves.Buttons.First(it => !it.IsItem), Mode.Waves.Cells.Cells[2]);
        Mode.Waves.StartBattle();
    }

    /// <summary>Begins a battle with its interface, and waits until the player can place people.</summary>
    static void BeginWithInterface()
    {
        var hud = BeginWithHud();
        BattleScreens.Add(hud, hud.BattleCamera);
        WaitForPlacing();
    }

    /// <summary>Begins a battle with its bars, cards and cells, but without screens such as the result.</summary>
    static CanvasHudBattle BeginWithHud()
    {
        XmasPage.PrepareBattle();
        FontsController.Create();
        GameController.Seed = 7;
        new SceneObject("battle").Add<GameController>();

        var stage = new SceneObject("stage").Add<BattleStage>();
        return new SceneObject("interface").Add(new CanvasHudBattle { BattleCamera = stage.Camera });
    }

    static void WaitForPlacing() => Until(() => Mode.Waves is { IsInStrategyMode: true });

    [Fact]
    public void A_person_who_replaces_another_costs_the_difference_which_is_shown_as_one_number()
    {
        BeginWithInterface();
        var grid = Mode.Waves.Cells;
        var water = Battle.LeftTeam.WaterManager.Water;
        var cards = Mode.Waves.Buttons.Where(it => !it.IsItem && it.UnitCost.Resource == water.Type).Take(2).ToArray();
        int amountBefore = water.Resource;

        grid.Put(cards[0], grid.Cells[0]);
        grid.Put(cards[1], grid.Cells[0]);

        // the cheapest card comes first
        int difference = cards[1].UnitCost.Amount - cards[0].UnitCost.Amount;
        Assert.Equal($"-{difference}", grid.DeltaAnimations[water.Type].CountToSubstract.Text);
        Assert.Equal(amountBefore - cards[1].UnitCost.Amount, water.Resource);
    }

    [Theory]
    [InlineData(944, 590)]
    [InlineData(1600, 900)]
    [InlineData(2080, 960)]
    public void Every_unit_on_the_grid_can_be_clicked_also_above_the_cards_and_empty_cells_let_the_road_scroll(int width, int height)
    {
        Screen.Fit(width, height);
        BeginWithInterface();
        Seconds(1);

        foreach (var cell in Mode.Waves.Cells.Cells)
        {
            var center = cell.Object.CanvasCamera.ToScreen(cell.Object.Rect.GetWorldCenter());
            Assert.Same(Battle.Hud.Scroll.ScrollRect, CanvasWalk.Raycast(center)?.Object.GetInParents<ScrollRect>());

            cell.SetUnit(new SkinnedCreature(CreatureType.h_naked, Skin: 0));
            Assert.Same(cell, CanvasWalk.Raycast(center)?.Object.GetInParents<BattleUnitCell>());
            cell.SetUnit(SkinnedCreature.None);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_unit_that_is_dropped_behind_the_pause_screen_stays_on_its_cell(bool isPaused)
    {
        BeginWithInterface();
        new SceneObject("events").Add<TwoFingerInputModule>();
        var cell = Mode.Waves.Cells.Cells[5];
        Mode.Waves.Cells.Put(Mode.Waves.Buttons.First(it => !it.IsItem), cell);
        Seconds(1);

        // a drag off the grid takes the unit back
        var center = cell.Object.CanvasCamera.ToScreen(cell.Object.Rect.GetWorldCenter());
        var hand = new Hand();
        hand.Press(center.X, center.Y).MoveBy(0, 250, frames: 5);
        Battle.IsBattlePaused = isPaused;
        hand.Release();
        Assert.Equal(isPaused, !cell.Unit.IsNone);
    }

    [Fact]
    public void A_card_that_is_pulled_out_sideways_leaves_its_row_in_place()
    {
        UnitsManager.Instance.UnlockAllUnits();
        BeginWithInterface();
        new SceneObject("events").Add<TwoFingerInputModule>();
        Seconds(1);

        var row = Mode.Waves.Cells.CardRow;
        var card = row.Buttons[1];
        var center = card.Object.CanvasCamera.ToScreen(card.Object.Rect.GetWorldCenter());
        var hand = new Hand();
        hand.Press(center.X, center.Y).MoveBy(-150, 120, frames: 10);
        Assert.True(card.IsPulledOut);

        hand.Wait(frames: 60).Release();
        Assert.Equal(0, row.Content.AnchoredPosition.X);
    }

    [Fact]
    public void The_keys_can_place_people_and_items_and_start_the_wave()
    {
        BeginWithInterface();
        new SceneObject("events").Add<TwoFingerInputModule>();
        Seconds(1);

        var grid = Mode.Waves.Cells;
        var item = Mode.Waves.Buttons.First(it => it.IsItem);
        var person = Mode.Waves.Buttons.First(it => !it.IsItem);
        var rage = Battle.LeftTeam.WaterManager.Rage;
        rage.Resource = rage.MaxValue;

        // as before a late wave, when the few cards left are farther from the middle than other buttons
        grid.CardRow.RemoveCards(it => it != item && it != person);
        Press(Key.Tab);
        Assert.Same(person.Object, EventSystem.Selected);

        // the item lands where the arrow keys have moved its marker, and is paid only then
        Press(Key.Left);
        Press(Key.Enter);
        Assert.Empty(grid.ItemButtons);
        Press(Key.Right, frames: 30);
        Press(Key.Enter);
        Assert.True(grid.ItemButtons.Single().Position.X > 50);
        Assert.Equal(rage.MaxValue - item.UnitCost.Amount, rage.Resource);

        // an item that is no longer aimed is put back
        Press(Key.Enter);
        Press(Key.Enter);
        Press(Key.Escape);
        Press(Key.Tab);
        Assert.Equal((0, rage.MaxValue, false), (grid.ItemButtons.Count, rage.Resource, item.IsPulledOut));

        Press(Key.Enter);
        Assert.Equal(person.Unit, grid.Units.Single());

        // to the start button
        Press(Key.Tab);
        Press(Key.Enter);
        Assert.False(Mode.Waves.IsInStrategyMode);
    }

    [Fact]
    public void An_impatient_click_where_the_start_button_appears_after_a_wave_does_not_start_the_next_one()
    {
        BeginWithInterface();
        new SceneObject("events").Add<TwoFingerInputModule>();
        Mode.Waves.Cells.Put(Mode.Waves.Buttons.First(it => !it.IsItem), Mode.Waves.Cells.Cells[2]);
        Mode.Waves.StartBattle();
        Mode.Waves.ForceWaveEnd();
        WaitForPlacing();

        var label = Battle.Hud.Object.GetInChildren<TextV2>().Single(it => it.Text == Texts.GetUpper("placing.start")).Object;
        var center = label.CanvasCamera.ToScreen(label.Rect.GetWorldCenter());
        var hand = new Hand().Wait(frames: 20).Tap(center.X, center.Y);
        Assert.True(Mode.Waves.IsInStrategyMode);

        hand.Wait(frames: 20).Tap(center.X, center.Y);
        Assert.False(Mode.Waves.IsInStrategyMode);
    }

    [Fact]
    public void The_view_follows_the_van_beyond_the_end_of_the_road()
    {
        var hud = BeginWithHud();
        WaitForPlacing();
        Mode.Waves.ScrollTo(250, duration: 0.5f);
        Seconds(1);
        Assert.Equal(250, hud.Scroll.X);
    }

    [Fact]
    public void A_van_that_falls_while_the_road_darkens_stays_in_view()
    {
        var hud = BeginWithHud();
        WaitForPlacing();
        Mode.Waves.StartBattle();
        Mode.Waves.ForceWaveEnd();
        Mode.Waves.MoveScroller(from: 0, to: 50, duration: 10);

        var curtain = hud.Object.GetInChildren<Image>().Single(it => it.Object.Name == "curtain");
        Until(() => curtain.Color.A > 0.1f);
        DestroyBase(Battle.HumanBase);
        float cameraX = hud.Scroll.X;
        Seconds(2);
        Assert.Equal((0, cameraX), (curtain.Color.A, hud.Scroll.X));
    }
}
