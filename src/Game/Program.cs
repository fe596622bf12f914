using Skelmoor;
using Skelmoor.Debugging;

return Window.Run("Skelmoor", () =>
{
    Launch.Begin();
    Gallery.Start(isBare: Game.IsProduction);
});
