namespace Skelmoor.Bake;

/// <summary>One line of a layer: what is done, and with which values.</summary>
sealed record SoundStep(StepKind Kind, Dictionary<string, SoundValue> Values, Dictionary<string, string> Words);

/// <summary>A few steps that make one part of a sound: first comes what sounds, then what happens to it.</summary>
/// <param name="Starts">when it sounds, in seconds</param>
sealed record SoundLayer(string Name, List<SoundValue> Starts, List<SoundStep> Steps);

/// <summary>How a sound is made, as its file in content/sounds tells it.</summary>
/// <param name="Length">seconds; what is silent at the end is cut off, except from a loop</param>
/// <param name="Loudness">decibels of its loudest moment, as the ear weighs it</param>
/// <param name="Takes">how many versions of it there are</param>
/// <param name="Together">what happens to the sum of the layers</param>
sealed record SoundRecipe(string Name, double Length, bool Loops,
    double Loudness, int Takes, SoundLayer[] Layers, List<SoundStep> Together);
