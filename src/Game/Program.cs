using Skelmoor;
using Skelmoor.Debugging;

return Window.Run("Skelmoor", () =>
{
    Launch.Begin();
    if (Game.IsProduction)
        Gallery.ShowCrowd();
    else
        Gallery.Start();
});
