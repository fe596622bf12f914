using Skelmoor.Debugging;
using Skelmoor.Services;
using Skelmoor.Workbench;

namespace Skelmoor.Tests;

/// <summary>Repeats a random player's game from its seed, so that its faults can be reproduced.</summary>
public sealed class ReplayTests : DataFolderTest
{
    const double Seconds = 90;

    /// <summary>The game runs with all its effects, and with a cloud that answers from other threads.</summary>
    [Fact]
    public void The_same_seed_plays_the_same_game_again()
    {
        string first = Play("first", seed: 7);
        Assert.Equal(first, Play("again", seed: 7));
        Assert.NotEqual(first, Play("other", seed: 8));
    }

    string Play(string name, int seed)
    {
        DataFolder.Path = GetPath(name);
        Directory.CreateDirectory(DataFolder.Path);
        WholeGame.Start(GetPath(name + " cloud"), prepare: () => Replay.Begin(seed));
        BattleEffects.IsShown = true;

        var trail = new Trail();
        // Each move takes several frames.
        var player = new RandomInput(new Dice(seed), new Finger(PlayFrame));
        while (Clock.Unscaled < Seconds)
            player.Move();

        return trail.End();

        void PlayFrame()
        {
            Frame.Run(Clock.StepLength);
            trail.AddFrame();
        }
    }
}
