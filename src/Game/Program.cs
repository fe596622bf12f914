using Skelmoor;

return Window.Run("Skelmoor", Launch.Play);
