using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Brings up what outlives every scene, in the order in which one thing needs another.</summary>
public static class Launch
{
    /// <summary>For players: everything, and the first scene.</summary>
    public static void Play()
    {
        Begin();
        GameScenes.Register();
        Scene.Load(GameScenes.Splash);
    }

    public static void Begin()
    {
        Log.Received += Print;
        if (!Game.IsProduction)
            DataFolder.Path = DataFolder.Usual("skelmoor-developer");
        Assets.Load();
        _ = new FontsController();
        LocalizationManager.Instance.Init();
        var game = new SceneObject(nameof(Game)).Add<Game>();
        MainThreadQueue.Init();
        FpsManager.Instance.Init(game);
        Window.Paused += () => game.SetPaused(true);
        Window.Resumed += () => game.SetPaused(false);
        Window.CloseRequested += Game.Quit;
        Screen.Resized += game.OnScreenResized;
        if (Clock.IsLive)
            BeginSound(game);
    }

    /// <summary>Only for players: what a tool runs plays without a sound.</summary>
    static void BeginSound(Game game)
    {
        AudioPlayer.Instance.Init(game);
        Bundles.Provide("sounds", SoundTemplates.Find);
        new SceneObject(nameof(SoundManager)).Add<SoundManager>().Init();
    }

    static void Print(LogType type, string text, Exception? error)
    {
        bool isTrouble = type != LogType.Log;
        if (isTrouble)
            Console.Error.WriteLine($"{type}: {error?.ToString() ?? text}");
        else if (!Game.IsProduction)
            Console.WriteLine(text);
    }
}
