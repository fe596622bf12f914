namespace Skelmoor.Bake;

/// <summary>One line of a layer: what is done, and with which values.</summary>
sealed record SoundStep(StepKind Kind, Dictionary<string, SoundValue> Values, Dictionary<string, string> Words);

/// <summary>A part of a sound. Its first step makes it sound, the others change that.</summary>
/// <param name="Starts">seconds; empty for once at the start</param>
sealed record SoundLayer(string Name, List<SoundValue> Starts, List<SoundStep> Steps);

/// <summary>How a sound is made, as its file in content/sounds says.</summary>
/// <param name="Length">seconds; what is silent at the end is cut off, except from a loop</param>
/// <param name="Loudness">decibels of its loudest moment, as the ear judges it</param>
/// <param name="Takes">how many versions are made</param>
/// <param name="Together">what changes the sum of the layers</param>
sealed record SoundRecipe(string Name, double Length, bool Loops,
    double Loudness, int Takes, SoundLayer[] Layers, List<SoundStep> Together);
