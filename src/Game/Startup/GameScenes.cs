namespace Skelmoor;

/// <summary>Registers all scenes by name, each with the method that builds it.</summary>
static class GameScenes
{
    public const string Splash = nameof(Splash);

    public static void Register()
    {
        Scene.Register(Splash, () => new SceneObject(Splash).Add<SplashSceneController>());
        Scene.Register(SceneSwitcher.EmptyScene, () => { });
        Scene.Register(nameof(SceneSwitcher.Scene.Map), MapController.Build);
        Scene.Register(nameof(SceneSwitcher.Scene.Battle), BattleScene.Build);
    }
}
