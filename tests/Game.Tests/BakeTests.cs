/*
 * Runs the whole baker on a temporary copy of a tiny but complete content folder, and checks its
 * faults, its files and how little it repeats. The constructor writes validFiles, a test spoils or
 * adds something with Change or Write, and Bake runs a new Baker on the same folders. Between two
 * bakes, only the content, the output and the cache on disk carry over, which the tests of
 * repeated and interrupted bakes rely on. Others decode the output and compare it with numbers
 * that follow from the drawings, clips and tables above.
 */
using System.Text.Json;
using Skelmoor.Bake;

namespace Skelmoor.Tests;

/// <summary>Bakes a small content folder: a dog with one leg, a stain, their clips, and a few pictures, tables and texts.</summary>
public sealed class BakeTests : IDisposable
{
    /// <summary>
    /// Main figure of the tests. Its skin and the wolf are based on it, so a change here affects
    /// three pages.
    /// </summary>
    const string Dog = "art/creatures/z_dog.svg";
    /// <summary>
    /// Clips for the rig dog, which is named by the file. "Melee.limp" is a variant for figures
    /// whose data-style is limp, like the dog.
    /// </summary>
    const string Clips = "art/clips/dog.json";
    const string Skin = "art/creatures/z_dog#1.svg";
    /// <summary>
    /// The folder names the rig and the file the figure, so these clips are checked against the
    /// parts of fxStain, not against a list of bones: the rig itself is empty.
    /// </summary>
    const string Stain = "art/clips/thing/fxStain.json";
    const string Plate = "art/kit/ui/plate.svg";
    /// <summary>
    /// The seconds given here replace the length of a clip, and "-" means that there is none.
    /// </summary>
    const string Bodies = "config/bodies.tsv";
    const string Wolf = "art/creatures/z_wolf.svg";
    /// <summary>
    /// States that certain figures need, each with its number of events: the wolf's Burn needs 0
    /// and its Melee 1.
    /// </summary>
    const string States = "art/states/dogs.tsv";
    const string Texts = "texts/en/menu.txt";
    const string Paints = "art/paints.tsv";
    const string PaintIcon = "art/kit/icons/paint.svg";
    const string FrenchTexts = "texts/fr/menu.txt";
    const string Service = "services/names.txt";

    /// <summary>
    /// Together these files bake without a fault, so a fault in a test comes from what that test
    /// changed. They depend on each other: each colour must be in the palette, each figure needs a
    /// row in the table of bodies, and each state that is asked for needs a clip. The ear is
    /// missing from the drawing on purpose, which the rig allows because it is optional.
    /// </summary>
    static readonly Dictionary<string, string> validFiles = new()
    {
        ["art/palette.json"] = """
            { "ink": ["#1d1720"], "fur": ["#80593c", "#5c3e2b", "#a37a56"], "rust": ["#c44b3a", "#93332d", "#e0705a"] }
            """,
        ["art/rigs/thing.json"] = "{}",
        ["art/rigs/dog.json"] = """
            {
              "leg": 16,
              "legs": [{ "bones": ["thigh", "shin", "paw"], "bend": 1 }],
              "bones": [
                { "id": "body", "parent": "root" },
                { "id": "ear", "parent": "body", "optional": true },
                { "id": "thigh", "parent": "body" },
                { "id": "shin", "parent": "thigh" },
                { "id": "paw", "parent": "root", "level": true }
              ]
            }
            """,
        [Clips] = """
            {
              "Idle": { "time": 2, "loop": true, "tracks": { "body.y": [[0, 0], [0.5, 4, "line"], [1, 0]] } },
              "Move": { "like": "Idle", "stride": 20 },
              "Melee": { "time": 1, "events": [[0.4, "event"]], "tracks": { "body.r": [[0, 0], [0.4, 30, "out"], [1, 0]] } },
              "Melee.limp": { "like": "Melee" },
              "Death": { "time": 1 }, "Spawn": { "time": 1 }, "Burn": { "time": 1 }, "Empty": { "time": 1 }
            }
            """,
        [Dog] = """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="-20 -40 40 44" data-rig="dog" data-style="limp"
                 stroke="#1d1720" stroke-width="2">
              <g id="body" data-pivot="0,-20"><path d="M-12 -30H12V-18H-12Z" fill="#80593c"/></g>
              <g id="thigh" data-pivot="0,-18"><path d="M-3 -18H3V-10H-3Z" fill="#5c3e2b"/></g>
              <g id="shin" data-pivot="0,-10"><path d="M-2 -10H2V-2H-2Z" fill="#5c3e2b"/></g>
              <g id="paw" data-pivot="0,-2"><path d="M-2 -4H5V0H-2Z" fill="#a37a56"/></g>
            </svg>
            """,
        [Skin] = """<svg xmlns="http://www.w3.org/2000/svg" data-base="z_dog" data-recolour="fur=rust"/>""",
        ["art/creatures/fxStain.svg"] = """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="-8 -8 16 16" data-rig="thing">
              <g id="drop" data-pivot="0,0"><path d="M-4 -4H4V4H-4Z" fill="#c44b3a"/></g>
            </svg>
            """,
        [Stain] = """{ "Fx.fxStain": { "time": 1, "tracks": { "drop.sx": [[0, 0], [1, 1]] } } }""",
        [Plate] = """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 32 16" data-slice="4,4,4,4"><path d="M0 0H32V16H0Z" fill="#fff"/></svg>
            """,
        [Bodies] = "type\tmelee\tfire\treload\tradius\nz_dog\t0.9\t-\t-\t7\t# Wet Dog\nz_wolf\t1.5\t-\t-\t9\n",
        [Texts] = "# buttons\nyes = Yes\nagree = $yes\nhint = Costs <c=ffcb45>100</c> coins.\n  Or so.\\nThank you.\n",
        [States] = "types\tstates\nz_wolf\tBurn 0, Melee 1\n",
        [FrenchTexts] = "yes = Oui\n",
        [Service] = "Ann\n",
        [PaintIcon] = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8"><path d="M0 0H8V8H0Z" fill="#2f7f78"/></svg>""",
        [Paints] = "paint\tlivery\troof\tflash\nblue\t2f5f98\tf0dcae\te0693c\nred\t983f2f\tf0dcae\te0693c\n",
        [Wolf] = """<svg xmlns="http://www.w3.org/2000/svg" data-base="z_dog"/>""",
    };

    readonly string folder = Directory.CreateTempSubdirectory("bake").FullName;

    /// <summary>
    /// Runs before each test, as xUnit creates a new object for each, so no test sees the changes
    /// of another.
    /// </summary>
    public BakeTests()
    {
        foreach (var (file, text) in validFiles)
            Write(file, text);
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// Files lie below "content", next to the output and the cache, so neither is mistaken for
    /// content.
    /// </summary>
    void Write(string file, string text)
    {
        string path = Path.Combine(folder, "content", file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    /// <summary>
    /// Starts from the valid text and not from the file on disk. A second change of the same file
    /// therefore replaces the first instead of adding to it.
    /// </summary>
    void Change(string file, string from, string to)
    {
        // Without this, a text that no longer occurs would leave the file valid, and the test
        // would fail for a confusing reason, or pass for the wrong one.
        Assert.Contains(from, validFiles[file]);
        Write(file, validFiles[file].Replace(from, to));
    }

    string BakedFolder => Path.Combine(folder, "baked");

    /// <summary>
    /// Each call has a new Baker with its own faults and its own DrawnCount, so what it skips it
    /// must know from the files in the cache and the output.
    /// </summary>
    Baker Bake()
    {
        var baker = new Baker(Path.Combine(folder, "content"), BakedFolder, Path.Combine(folder, "cache"));
        bool isGood = baker.Bake();
        // The result and the list of faults must agree in each bake, also in the tests that look
        // at only one of them.
        Assert.Equal(baker.Faults.IsEmpty, isGood);
        return baker;
    }

    /// <param name="reportedFile">the file in which the fault is reported</param>
    [Theory]
    [InlineData(Dog, "id=\"paw\"", "id=\"wing\"", Dog, "part \"wing\" is not in the rig dog", "part paw is missing")]
    [InlineData(Dog, "fill=\"#80593c\"", "fill=\"#80593d\"", Dog, "colour #80593d is not in the palette")]
    [InlineData(Dog, "M-2 -4H5V0H-2Z", "M0 0", Dog, "paw shows nothing")]
    [InlineData(Dog, "data-rig=\"dog\"", "data-rig=\"cat\"", Dog, "unknown rig \"cat\"")]
    [InlineData(Dog, "data-pivot=\"0,-2\"", "data-pivot=\"0\"", Dog, "\"0\" in data-pivot is not two numbers")]
    [InlineData(Dog, " data-pivot=\"0,-2\"", "", Dog, "part paw has no data-pivot")]
    [InlineData(Dog, "data-rig", "data-scale=\"1,5\" data-rig", Dog, "\"1,5\" in data-scale is not a number")]
    [InlineData(Skin, "fur=rust", "fur=moss", Skin, "\"fur=moss\" in data-recolour doesn't name two colours of the palette")]
    [InlineData(Clips, "\"Burn\"", "\"Bern\"", Dog, "z_dog has no state Burn")]
    [InlineData(Clips, "\"like\": \"Melee\"", "\"like\": \"Idle\"", Clips, "Melee.limp has 0 events instead of 1")]
    [InlineData(Clips, "\"like\": \"Idle\"", "\"like\": \"Idler\"", Clips,
        "Move: \"like\" refers to \"Idler\", which doesn't exist or is based on this clip")]
    [InlineData(Clips, "\"line\"", "\"lime\"", Clips, "Idle: unknown ease \"lime\" in body.y")]
    [InlineData(Clips, "body.r", "body.q", Clips, "Melee: unknown channel \"body.q\"")]
    [InlineData(Clips, "body.r", "tail.r", Clips, "Melee: moves tail, which the rig dog doesn't have")]
    [InlineData(Stain, "drop.sx", "drip.sx", Stain, "Fx.fxStain: moves drip, which fxStain doesn't have")]
    [InlineData(Plate, "data-slice", "data-slise", Plate, "unknown attribute data-slise")]
    [InlineData(Plate, "</svg>", "<g data-trun=\"4\"><path d=\"M0 0H4V4H0Z\"/></g></svg>", Plate, "unknown attribute data-trun")]
    [InlineData(Plate, "</svg>", "<g data-glow=\"4\"><path d=\"M0 0H4V4H0Z\"/></g></svg>", Plate,
        "data-glow needs 2 numbers, not \"4\"")]
    [InlineData(Plate, "</svg>", "<g><path data-turn=\"4\" d=\"M0 0H4V4H0Z\"/></g></svg>", Plate,
        "a moving group must be directly below the root")]
    [InlineData(Bodies, "0.9", "O.9", Bodies, "line 2: \"O.9\" in column \"melee\" is not a number")]
    [InlineData(Bodies, "reload", "relaod", Bodies, "line 1: unknown column \"relaod\"", "line 1: column \"reload\" is missing")]
    [InlineData(Bodies, "z_dog", "z_cat", Bodies,
        "z_dog has a figure but no row", "z_cat has a row but no figure")]
    [InlineData(Texts, "agree =", "yes =", Texts, "line 3: duplicate key yes, first in line 2 of texts/en/menu.txt")]
    [InlineData(Texts, "$yes", "$yeah", Texts, "line 3: agree refers to the unknown key yeah")]
    [InlineData(Texts, "$yes", "$agree", Texts, "line 3: agree refers to itself")]
    [InlineData(Texts, "</c>", "", Texts, "line 4: hint: invalid colour: write <c=ff8800>like this</c>, and don't nest colours")]
    [InlineData(Texts, "yes =", "yes", Texts, "line 2: this line is neither \"key = text\" nor a comment",
        "line 3: agree refers to the unknown key yes")]
    [InlineData(Texts, "Thank", "\u0D9E Thank", Texts, "line 4: hint: no font has the letter \"\u0D9E\"")]
    [InlineData(Texts, "coins", "{0", Texts, "line 4: hint: unmatched brace")]
    [InlineData(Texts, "coins", "{1}", Texts, "line 4: hint: {1} is used, but not all placeholders before it")]
    [InlineData(Texts, "coins", "{99999999999}", Texts, "line 4: hint: {99999999999} is used, but not all placeholders before it")]
    [InlineData(Plate, "#fff", "#ff", Plate, "\"#ff\" in fill is not a colour like #2f7f78")]
    [InlineData(Bodies, "0.9", "0", Bodies, "line 2: \"0\" in column \"melee\" should be 0.1 to 8 seconds")]
    [InlineData(States, "Burn", "Howl", Wolf, "z_wolf has no state Howl")]
    [InlineData(States, "Burn 0", "Burn 2", Clips, "Burn has 0 events instead of 2")]
    [InlineData(States, "Burn 0", "Burn", States, "line 2: \"Burn\" is not a state with its number of events")]
    [InlineData(States, "Burn", "Howl", States, "line 2: z_wolf has no state Howl")]
    [InlineData("art/palette.json", "#80593c", "80593c", "art/palette.json",
        "unexpected structure: \"80593c\" is not a colour like #2f7f78")]
    [InlineData(Clips, "\"stride\": 20", "\"stride\": 0", Clips, "Move has no stride: feet would slide over the road")]
    [InlineData(Plate, "<path d=\"M0 0H32V16H0Z\" fill=\"#fff\"/>", "", Plate, "plate shows nothing")]
    [InlineData(Bodies, "\t7\t", "\t70\t", Bodies, "line 2: \"70\" in column \"radius\" should be 2 to 40")]
    [InlineData(Paints, "red", "blue", Paints, "line 3: duplicate paint blue, first in line 2")]
    [InlineData(Paints, "red", "yellow", Paints, "line 3: yellow needs no row, because the bus is drawn in it")]
    [InlineData(States, "z_wolf", "z_wolf z_fox", States, "line 2: z_fox has no figure")]
    [InlineData(Service, "Ann", "A\0n\0n\0", Service, "this file is not in UTF-8")]
    public void A_fault_is_reported_with_its_file(string changed, string from, string to, string reportedFile, params string[] reasons)
    {
        // The fault may appear in another file than the changed one: when the clip Burn is
        // renamed, the dog is reported, because it lacks a state.
        Change(changed, from, to);
        Bake();
        // the fault must be found again although the cache has been filled by the first bake
        var faults = Bake().Faults.Sorted.Where(fault => fault.File == reportedFile).Select(fault => fault.Reason);
        // Faults in other files are filtered out, since one change can have consequences there.
        // Both sides are sorted, so the order of the reasons in a case doesn't matter.
        Assert.Equal(reasons.Order(), faults.Order());
    }

    /// <summary>
    /// The dog can't be read and its clips have an unknown ease. A fault in one must not stop the
    /// baker before it has looked at the other.
    /// </summary>
    [Fact]
    public void A_broken_drawing_is_reported_even_if_its_clips_are_broken_too()
    {
        Change(Dog, "</svg>", "");
        Change(Clips, "\"out\"", "\"ouch\"");

        var faults = Bake().Faults.Sorted.ToArray();
        Assert.Contains(faults, fault => fault.File == Dog && fault.Reason.StartsWith("broken SVG"));
        // This was the first bake of the folder, so there is no older file of figures that could
        // have stayed.
        Assert.False(File.Exists(Path.Combine(BakedFolder, BakedFiles.Figures)));
    }

    /// <summary>
    /// Here the whole list is compared, not only the faults of one file. A broken palette, for
    /// example, is used by every drawing with colours, but they must not add complaints of their
    /// own.
    /// </summary>
    [Theory]
    [InlineData("art/palette.json", "{", "", "broken JSON in line 1")]
    [InlineData("art/rigs/dog.json", "\"parent\": \"thigh\"", "\"parent\": \"high\"", "unknown bone \"high\"")]
    [InlineData("art/rigs/dog.json", "\"id\": \"ear\"", "\"id\": \"thigh\"", "duplicate bone \"thigh\"")]
    [InlineData(Clips, "\"time\": 2", "\"time\": 0", "Idle: the time must be above 0")]
    [InlineData(Clips, "[[0.4, \"event\"]]", "[]", "Melee has 0 events instead of 1")]
    [InlineData(Dog, "<path d=\"M-3 -18H3V-10H-3Z\" fill=\"#5c3e2b\"/>", "", "part thigh is missing")]
    [InlineData(Dog, "-20 -40 40 44", "0 0 90000 90000", "the viewBox needs a width and height between 0 and 4000")]
    [InlineData(Dog, "#80593c", "brown", "colour brown is not in the palette")]
    [InlineData(Skin, "z_dog", "z_dog#1", "is based on itself through \"z_dog#1\"")]
    [InlineData(Bodies, "0.9\t-\t-", "0.9\t-", "line 2: 4 cells for 5 columns (write \"-\" for an empty one)")]
    public void A_mistake_is_reported_once_even_if_many_files_depend_on_it(string file, string from, string to, string reason)
    {
        Change(file, from, to);
        Bake();
        // The first bake has filled the cache, so this also shows that the fault is neither lost
        // nor doubled in the second.
        Assert.Equal([(file, reason)], Bake().Faults.Sorted);
    }

    /// <summary>
    /// Three bakes: the first completes, the second writes the page but not its cache entry, and
    /// the third gets the drawing of the first again. The cache then still has an entry that fits
    /// this drawing, while the page on disk shows another one. The baker must notice that and write
    /// the page again.
    /// </summary>
    [Fact]
    public void Output_of_an_interrupted_bake_is_baked_again()
    {
        Bake();

        string page = Path.Combine(BakedFolder, "figure-z_dog.page");
        byte[] originalBytes = File.ReadAllBytes(page);

        // the new page is written, but the folder in its place prevents its cache entry
        Change(Dog, "M-3 -18H3", "M-9 -18H3");

        // A folder with the name of the file that the cache wants to write makes writing it fail,
        // as if the bake had been interrupted at this point.
        string obstacle = Directory.CreateDirectory(Path.Combine(folder, "cache", "figure-z_dog.part")).FullName;
        Assert.ThrowsAny<Exception>(Bake);
        // Makes sure that the interruption came after the page was written. Otherwise the test
        // would prove nothing.
        Assert.NotEqual(originalBytes, File.ReadAllBytes(page));
        Directory.Delete(obstacle);

        Write(Dog, BakeTests.validFiles[Dog]);
        Bake();
        Assert.Equal(originalBytes, File.ReadAllBytes(page));
    }

    /// <summary>
    /// The changed dog is valid and could be written, but the plate is not. The output must stay as
    /// it was as a whole, so that it never mixes new and old content.
    /// </summary>
    [Fact]
    public void A_bake_that_fails_late_changes_nothing()
    {
        Bake();

        var times = FileTimes();
        Change(Dog, "M-3 -18H3", "M-4 -18H3");
        // this fault is only found when the plate is drawn
        Change(Plate, "<path d=\"M0 0H32V16H0Z\" fill=\"#fff\"/>", "");
        Assert.False(Bake().Faults.IsEmpty);
        // Compares names and times of all files, so a file that is added, removed or written again
        // with the same bytes would be noticed as well.
        Assert.Equal(times, FileTimes());

        Write(Plate, validFiles[Plate]);
        Bake();
        // With the plate repaired, the new dog must still arrive: the failed bake must not have
        // marked it as done.
        Assert.Contains("figure-z_dog.page", FileTimes().Except(times).Select(it => it.File));
    }

    /// <summary>
    /// The 8 drawings are the dog, its skin and the stain, the plate, and the icon once by itself
    /// and once in each of three paints.
    /// </summary>
    [Fact]
    public void Only_what_changed_is_baked_again()
    {
        // the wolf shares the dog's pictures, and the icon of a paint is also drawn in three paints
        Assert.Equal(8, Bake().DrawnCount);

        var times = FileTimes();
        // Nothing has changed, so nothing is drawn, and the line below shows that no file is even
        // written again.
        Assert.Equal(0, Bake().DrawnCount);
        Assert.Equal(times, FileTimes());

        Change(Dog, "M-3 -18H3", "M-4 -18H3");
        // Only the dog and the skin based on it. The wolf has no pictures of its own to draw, but
        // its page is still among the changed files below.
        Assert.Equal(2, Bake().DrawnCount);

        // Except compares pairs of name and time, so it leaves the files that are new or were
        // written again.
        var changed = FileTimes().Except(times).Select(it => it.File);
        Assert.Equal(["figure-z_dog.page", "figure-z_dog#1.page", "figure-z_wolf.page", "files.txt", "pictures.bin"], changed.Order());

        // The plate is the only drawing in its folder, so the page of that folder must disappear
        // from the output.
        File.Delete(Path.Combine(folder, "content", Plate));
        Bake();
        Assert.DoesNotContain("ui.page", FileTimes().Select(it => it.File));
    }

    (string File, DateTime Time)[] FileTimes() => [.. Directory.GetFiles(BakedFolder, "*", SearchOption.AllDirectories)
        .Select(file => (Path.GetRelativePath(BakedFolder, file), File.GetLastWriteTimeUtc(file)))];

    /// <summary>
    /// Each case is a complete French file with the reasons expected for it, none in the first.
    /// English has the keys yes, agree and hint, but agree only refers to yes and must not be
    /// translated. The last two cases differ: one letter is in no font, the other is in a font but
    /// isn't used in French.
    /// </summary>
    [Theory]
    [InlineData("yes = Oui\nhint = <c=ffcb45>100</c> sous.")]
    [InlineData("yes = Oui", "hint is missing")]
    [InlineData("yes = Oui\nagree = Oui\nhint = <c=ffcb45>100</c>", "line 2: agree needs no translation, because it refers to yes")]
    [InlineData("yes = {0} oui\nhint = 100\nno = Non",
        "line 1: yes: the placeholders are {0}, but nothing in English", "line 2: hint: the colours differ from the English text",
        "line 3: no is not a key of the English texts")]
    [InlineData("yes = \u0D9E\nhint = <c=ffcb45>100</c>", "line 1: yes: no font has the letter \"\u0D9E\"")]
    [InlineData("yes = \u0434\u0430\nhint = <c=ffcb45>TODO</c>",
        "line 1: yes: \"\u0434\" is not a letter of French", "line 2: hint: this text is unfinished")]
    public void A_translation_is_checked_against_the_English_texts(string french, params string[] reasons)
    {
        Write(FrenchTexts, french);
        // Checks the texts alone, without a bake, as a missing translation is a fault here but not
        // for the baker.
        var sources = new Sources(Path.Combine(folder, "content"), new Faults());
        new Translations(sources).Check("fr");
        Assert.Equal(reasons.Order(), sources.Faults.Sorted.Select(fault => fault.Reason).Order());
    }

    /// <summary>
    /// The French file has only yes, and there is no German one, yet the bake has no faults and
    /// each language has a text for each key looked at.
    /// </summary>
    [Fact]
    public void A_missing_translation_falls_back_to_English()
    {
        Assert.Empty(Bake().Faults.Sorted);
        var texts = JsonSerializer.Deserialize<Dictionary<string, Dictionary<string, string>>>(
            File.ReadAllText(Path.Combine(BakedFolder, "texts/localization.json")))!;
        Assert.Equal(("Yes", "Oui", "Yes"), (texts["yes"]["en"], texts["yes"]["fr"], texts["yes"]["de"]));
        // The hint goes on in an indented line, which is joined with a space, while the written \n
        // becomes a real line break.
        Assert.Equal("Costs <c=ffcb45>100</c> coins. Or so.\nThank you.", texts["hint"]["fr"]);
        // one text for each language
        Assert.Equal((int)LanguageCode.Count, texts["agree"].Count);
    }

    [Fact]
    public void A_moving_part_of_a_drawing_becomes_a_separate_picture()
    {
        // Puts a group before the path of the plate. Its shape is 8 wide and 10 high and begins 6
        // above the upper edge of the drawing.
        Change(Plate, "<path", "<g data-pivot=\"8,12\" data-way=\"0,0,4,-8,3,0\"><path d=\"M0 -6H8V4H0Z\" fill=\"#f00\"/></g><path");
        Assert.Empty(Bake().Faults.Sorted);

        // The name of a picture is its path below the kit folder, and the moving part gets the
        // same name with ".1" after it.
        var pictures = BakedFiles.ReadPictures(File.ReadAllBytes(Path.Combine(BakedFolder, BakedFiles.Pictures))).Pictures;
        var plate = pictures.Single(it => it.Name == "ui/plate");
        var moving = pictures.Single(it => it.Name == "ui/plate.1");
        // The plate keeps the size of its viewBox, so the part doesn't enlarge it.
        Assert.Equal((32, 16, 1f), (plate.Width, plate.Height, plate.Metadata!["moving"][0]));
        // the part is complete although it extends beyond the drawing, and has a transparent edge of one texel
        Assert.Equal((10, 12), (moving.Width, moving.Height));
        // The first four numbers are places, in units and upwards: 4,-8 becomes 1,2. The last two,
        // 3 and 0, are not scaled.
        Assert.Equal([0, 0, 1, 2, 3, 0], moving.Metadata!["way"]);
        // The pivot 8,12 seen from the centre of the plate, 16,8: 8 to the left and 4 down,
        // divided by 4.
        Assert.Equal([-2, -1], moving.Metadata["at"]);
    }

    /// <summary>
    /// SVG counts downwards and the game upwards, so heights and turns change their sign, and
    /// lengths are divided by 4.
    /// </summary>
    [Fact]
    public void Figures_are_measured_in_units_upwards_and_take_clip_lengths_from_the_table()
    {
        Assert.Empty(Bake().Faults.Sorted);

        var baked = BakedFiles.ReadFigures(File.ReadAllBytes(Path.Combine(BakedFolder, BakedFiles.Figures)));
        // Bone 1 is the thigh although the rig lists the ear before it, because the optional ear
        // isn't drawn and gets no bone.
        var dog = baked.Figures.Single(figure => figure.Name == "z_dog");
        // the pivot of the thigh is at 0, -18; 4 SVG units are 1 unit of the game
        Assert.Equal((0, 4.5f), (dog.Bones[1].PivotX, dog.Bones[1].PivotY));
        // The style limp selects the variant, and the table of bodies gives 0.9 seconds instead of
        // the 1 of the clip. Idle has no column there and keeps its own 2.
        Assert.Equal(("dog/Melee.limp", 0.9f), GetClip(dog, "Melee"));
        Assert.Equal(("dog/Idle", 2), GetClip(dog, "Idle"));
        // The wolf takes the style from the dog it is based on, and so the same clip, but with the
        // 1.5 seconds of its own row.
        Assert.Equal(("dog/Melee.limp", 1.5f), GetClip(baked.Figures.Single(figure => figure.Name == "z_wolf"), "Melee"));

        // The variant has no tracks of its own and gets them from Melee. The key written as 30 is
        // a turn the other way here, and its time stays 0.4, because the length of the figure
        // isn't applied to the clip.
        var turn = baked.Clips.Single(clip => clip.Name == "dog/Melee.limp").Tracks["body.r"][1];
        Assert.Equal(new BakedKey(0.4f, -30, KeyEase.Out), turn);
        // half of the stroke is above the shape, so it ends at 31 SVG units, or 8 whole units; the bar is 6 above that
        Assert.Equal(8 + 6, dog.BarHeight);

        (string, float) GetClip(BakedFigure figure, string state)
        {
            // A state holds the index of a clip and its length for this figure, so figures can
            // share a clip at different speeds.
            var (clip, seconds) = figure.States[state];
            return (baked.Clips[clip].Name, seconds);
        }
    }

    /// <summary>
    /// The dog has "-" in the columns fire and reload. It gets no Aim from the clips of its rig,
    /// but a Fire that was made for it alone.
    /// </summary>
    [Fact]
    public void A_figure_without_a_gun_has_its_own_gun_clips_but_not_the_shared_ones()
    {
        Change(Clips, "\"Melee.limp\"", "\"Aim\": { \"time\": 1 }, \"Fire\": { \"time\": 1 }, \"Melee.limp\"");
        // The file has the name of the figure and lies in the folder of the rig. Its clip is based
        // on the shared Fire, so that one must still be found although the dog doesn't use it
        // directly.
        Write("art/clips/dog/z_dog.json", """{ "Fire.z_dog": { "like": "Fire" } }""");
        Assert.Empty(Bake().Faults.Sorted);

        var baked = BakedFiles.ReadFigures(File.ReadAllBytes(Path.Combine(BakedFolder, BakedFiles.Figures)));
        var states = baked.Figures.Single(figure => figure.Name == "z_dog").States;
        // The clip keeps the name of the rig in front, and the state loses the suffix of the
        // figure.
        Assert.Equal("dog/Fire.z_dog", baked.Clips[states["Fire"].ClipIndex].Name);
        Assert.False(states.ContainsKey("Aim"));
    }
}
