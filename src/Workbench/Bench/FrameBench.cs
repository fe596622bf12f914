using System.Diagnostics;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Measures whole frames, including the graphics driver's work.</summary>
static class FrameBench
{
    const int FigureCount = 80, UiSpriteCount = 150, CharacterCount = 600;
    const int Frames = 60;
    const int PageFrames = 300;

    /// <summary>Seconds from the start of a battle to the measurement.</summary>
    const double FinaleSeconds = 195, ThrongSeconds = 35;

    /// <summary>Milliseconds of the median frame of an artificial picture that is as full as a battle.</summary>
    public static double SyntheticFrame()
    {
        Frame.Reset();
        Screen.Fit(1280, 720);
        Build();

        var times = new double[Frames];
        for (int i = 0; i < Frames; i++)
        {
            Frame.Run(Clock.StepLength);
            times[i] = MeasureDrawing();
        }

        Frame.Reset();
        Array.Sort(times);
        return times[Frames / 2];
    }

    /// <summary>Milliseconds of the 95th percentile frame, shortly before the last wave of a real battle.</summary>
    public static double LateFight() => Play("wave", page => page.ScreenshotDelaySeconds);

    /// <summary>Like <see cref="LateFight"/>, while the last wave of the first set's last mission is on the road.</summary>
    public static double Finale() => Play("finale", _ => FinaleSeconds);

    /// <summary>Like <see cref="LateFight"/>, with about forty units on the road, the most that "endure fight" has seen.</summary>
    public static double Throng() => Play("throng", _ => ThrongSeconds);

    /// <summary>Like <see cref="LateFight"/>, while a set with all tiles open is dragged in circles.</summary>
    public static double DraggedMap() => Play("tiles:open", page => page.ScreenshotDelaySeconds, frame =>
    {
        var (sine, cosine) = MathF.SinCos(frame / 30f);
        var hand = new Vector2(640 + 200 * sine, 360 + 200 * cosine);
        if (frame == 0)
            Input.Press(hand);
        else
            Input.Move(hand);
    });

    /// <summary>Like <see cref="LateFight"/>, while the encyclopedia's pages turn.</summary>
    public static double TurningBook() => Play("book:turning", _ => 1.5);

    /// <summary>Like <see cref="LateFight"/>, while the collection of the team screen scrolls up and down.</summary>
    public static double ScrolledCollection() => Play("team:scroll", _ => 1);

    /// <summary>Milliseconds that drops, puddles and reflections add to the median frame.</summary>
    public static double Rain()
    {
        Frame.Reset();
        Screen.Fit(1280, 720);

        var page = Gallery.Start("weather:rain", isBarHidden: true).Page;
        for (int i = 0; i < page.ScreenshotDelaySeconds / Clock.StepLength; i++)
            Frame.Run(Clock.StepLength);

        var battle = GameController.Instance;
        var added = new double[Frames];
        for (int i = 0; i < Frames; i++)
        {
            Frame.Run(Clock.StepLength);

            var ground = battle.Weather!.Object.GetInChildren<Renderer>();
            var drops = battle.BattleEffects.Camera!.Object.GetInChildren<Particles>();
            var rain = ground.Concat(drops).Where(it => it.Visible).ToList();
            double millisecondsWithRain = MeasureDrawing();
            rain.ForEach(it => it.Visible = false);
            added[i] = millisecondsWithRain - MeasureDrawing();
            rain.ForEach(it => it.Visible = true);
        }

        Frame.Reset();
        Array.Sort(added);
        return added[Frames / 2];
    }

    static double MeasureDrawing()
    {
        long start = Stopwatch.GetTimestamp();
        Window.Show();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>Returns the milliseconds of a page's 95th percentile frame. Rarer jerks, which a player may notice, don't count.</summary>
    static double Play(string page, Func<GalleryPage, double> secondsBefore, Action<int>? beforeFrame = null)
    {
        Frame.Reset();
        Screen.Fit(1280, 720);

        var gallery = Gallery.Start(page, isBarHidden: true);
        for (int i = 0; i < secondsBefore(gallery.Page) / Clock.StepLength; i++)
            Frame.Run(Clock.StepLength);

        var times = new double[PageFrames];
        for (int i = 0; i < PageFrames; i++)
        {
            beforeFrame?.Invoke(i);
            long start = Stopwatch.GetTimestamp();
            Frame.Run(Clock.StepLength);
            Window.Show();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }

        Frame.Reset();
        Array.Sort(times);
        return times[PageFrames * 95 / 100];
    }

    static void Build()
    {
        var camera = new SceneObject("camera") { Position = new Vector3(0, BackgroundManager.CameraHeight, 0) }
            .Add(new Camera { Zoom = 2 });
        new SceneObject("backdrop").Add(new BackgroundManager { Camera = camera }).InitCutscene();

        int move = Animator.Hash("Move");
        Figure[] kinds = [.. Engine.Figures.All.Where(figure => figure.HasState(move))];
        for (int i = 0; i < FigureCount; i++)
        {
            float depth = i * 92f / FigureCount;
            int scatteredX = i * 37 % 600 - 300;
            var walker = new SceneObject("walker") { Position = new Vector3(scatteredX, depth / 2, depth) };
            walker.Add(new Animator { Figure = kinds[i % kinds.Length] }).Play(move);
            walker.Add<FigureRenderer>();
        }

        var pictures = Assets.Sprites.Where(sprite => sprite.Name.StartsWith("ui/") && sprite.Size.X < 60).ToArray();
        for (int i = 0; i < UiSpriteCount; i++)
            Add(i, columns: 30).Add(new SpriteRenderer { Sprite = pictures[i % pictures.Length], Order = 1 });

        const string word = "Hollin Terminus";
        for (int i = 0; i < CharacterCount / word.Length; i++)
            Add(i, columns: 15).Add(new Line { Text = word, Order = 2 });
    }

    /// <summary>Adds an object to a grid with this many objects per line.</summary>
    static SceneObject Add(int number, int columns) =>
        new("piece") { Position = new Vector3(number % columns * 20 - 310, 250 - number / columns * 20, 0) };

    sealed class Line : Renderer
    {
        public required string Text { get; init; }

        protected internal override void Draw(SpriteBatch batch) => TextLine.Draw(batch, Text, Object.World, Color.White);
    }
}
