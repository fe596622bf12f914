return Skelmoor.GameProgram.Run(args, Skelmoor.Launch.Play);
