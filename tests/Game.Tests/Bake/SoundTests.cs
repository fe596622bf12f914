/*
 * Checks how recipes for sounds are baked, and whether the finished sounds of the game are usable.
 * Bake writes a recipe into a temporary content folder and runs SoundFolder on it; tests then
 * decode the .qoa files or read the shared faults. One test bakes nothing and goes through the
 * game's own files instead. AssertNoClick serves both kinds.
 */
using Skelmoor.Bake;

namespace Skelmoor.Tests;

public sealed class SoundTests : IDisposable
{
    /// <summary>
    /// The band ends at the 900Hz it starts from, just at the end of the loop of 0.5s, so the
    /// filter doesn't jump when the sound repeats. Expected reasons count these lines, including
    /// the empty ones.
    /// </summary>
    const string ValidRecipe = """
        # A knock in a drizzle that never ends.
        loudness -30dB
        loop 0.5s
        takes 2

        knock:
          at 0.1s 0.3s~20ms
          hit 1ms
          wood 300Hz~10%/e4 ring=0.2s

        drizzle:
          noise pink
          band 900Hz>1.2kHz@0.25s>900Hz@0.5s q=2

        all:
          room 0.4s
        """;

    readonly string folder = Directory.CreateTempSubdirectory("sounds").FullName;
    readonly Faults faults = new();

    public void Dispose() => Directory.Delete(folder, recursive: true);

    string BakedPath => Path.Combine(folder, "baked");

    /// <summary>
    /// Recipes of earlier calls stay in the content folder, so a second call with another name
    /// bakes both. Finish comes after all sounds have been baked into the target.
    /// </summary>
    void Bake(string recipe, string name = "knock")
    {
        string sounds = Path.Combine(folder, "content", "sounds");
        Directory.CreateDirectory(sounds);
        File.WriteAllText(Path.Combine(sounds, name + ".txt"), recipe);

        var target = new BakedFolder(BakedPath);
        new SoundFolder(new Sources(Path.Combine(folder, "content"), faults)).Bake(target, new BakeCache(Path.Combine(folder, "cache")));
        target.Finish();
    }

    /// <summary>
    /// Asserts that a clip can be repeated without a click between its end and its beginning. Other clips pass too, because they begin and
    /// end in silence.
    /// </summary>
    static void AssertNoClick(string name, short[] samples)
    {
        const int margin = 400;
        var seam = samples[^margin..].Concat(samples[..margin]).ToArray();
        int[] steps = [.. seam.Zip(seam.Skip(1), (one, next) => Math.Abs(next - one))];
        // The step from the last sample, at index 399 of the seam, to the first, at 400.
        int click = steps[margin - 1];
        // tiny steps are inaudible, and a step that is common in the sound itself is no click
        Assert.True(click <= 8 || steps.Count(step => step >= click) > 8, $"{name} clicks at its ends: {click}");
    }

    [Fact]
    public void Every_sound_of_the_game_has_a_sensible_level_and_length_and_no_click()
    {
        string[] files = Directory.GetFiles(Path.Combine(Assets.Folder, "sounds"), "*.qoa");
        Assert.NotEmpty(files);

        Assert.All(files, file =>
        {
            var clip = Qoa.Decode(File.ReadAllBytes(file));
            string name = Path.GetFileName(file);
            AssertNoClick(name, clip.Samples);

            // The cast comes before Abs because Math.Abs throws for the short -32768, which has no
            // positive counterpart.
            double peak = clip.Samples.Max(sample => Math.Abs((double)sample)) / short.MaxValue;
            Assert.InRange(20 * Math.Log10(peak), -30, -3);
            // An average far from zero would mean that the wave is shifted to one side.
            Assert.InRange(clip.Samples.Average(sample => (double)sample), -10, 10);
            Assert.InRange(clip.Length, 0.05, 15);
        });
    }

    [Fact]
    public void A_loop_has_no_click_and_its_takes_differ()
    {
        Bake(ValidRecipe);
        Assert.Empty(faults.Sorted);

        // Takes are numbered from 1 and get a file each, with the number after "#".
        short[][] takes = [.. new[] { 1, 2 }.Select(take => Qoa.Decode(File.ReadAllBytes($"{BakedPath}/sounds/knock#{take}.qoa")).Samples)];
        // half a second
        Assert.All(takes, take => Assert.Equal(22050, take.Length));
        Assert.All(takes, take => AssertNoClick("knock", take));
        Assert.NotEqual(takes[0], takes[1]);
    }

    /// <summary>
    /// Recipe and number of the take are equal, so only the name can make the difference.
    /// </summary>
    [Fact]
    public void The_same_recipe_under_another_name_sounds_different()
    {
        Bake(ValidRecipe);
        Bake(ValidRecipe, "rap");
        Assert.NotEqual(File.ReadAllBytes($"{BakedPath}/sounds/knock#1.qoa"), File.ReadAllBytes($"{BakedPath}/sounds/rap#1.qoa"));
    }

    /// <summary>
    /// The reasons must be complete: the misspelt "hti" has two, because without the hit its layer
    /// starts with wood, which only shapes a sound.
    /// </summary>
    [Theory]
    [InlineData("loudness -30dB", "", "loudness is missing")]
    [InlineData("takes 2", "takes 0", "line 4: takes can't be \"0\"")]
    [InlineData("hit 1ms", "hti 1ms", "line 8: unknown step \"hti\"", "line 9: a layer can't start with \"wood\", which makes no sound")]
    [InlineData("noise pink", "noise mauve", "line 12: noise needs a colour: white, pink, brown")]
    [InlineData("300Hz", "300ms", "line 9: wood: \"300ms~10%/e4\" is not a valid pitch")]
    [InlineData("@0.5s", "@0.2s", "line 13: band: \"900Hz>1.2kHz@0.25s>900Hz@0.2s\" is not a valid pitch")]
    [InlineData("q=2", "q=a5", "line 13: band: \"a5\" is not a valid q")]
    [InlineData("room 0.4s", "room", "line 16: room needs a ring")]
    [InlineData("room 0.4s", "room 0.4s size=3", "line 16: room has no parameter for \"size=3\"")]
    public void A_fault_is_reported_with_its_line(string from, string to, params string[] reasons)
    {
        Assert.Contains(from, ValidRecipe);
        Bake(ValidRecipe.Replace(from, to));
        Assert.Equal(reasons.Select(reason => ("sounds/knock.txt", reason)), faults.Sorted);
        // A faulty recipe must not leave a sound behind.
        Assert.False(File.Exists($"{BakedPath}/sounds/knock#1.qoa"));
    }
}
