namespace Skelmoor.Bake;

/// <summary>One line of a layer: an operation and its values.</summary>
sealed record SoundStep(StepKind Kind, Dictionary<string, SoundValue> Values, Dictionary<string, string> Words);

/// <summary>A part of a sound. Its first step makes the sound, the others change it.</summary>
/// <param name="StartTimes">seconds; if empty, the layer plays once at the start</param>
sealed record SoundLayer(string Name, List<SoundValue> StartTimes, List<SoundStep> Steps);

/// <summary>The recipe for a sound, as read from its file in content/sounds.</summary>
/// <param name="Length">seconds; silence at the end is cut off, except in a loop</param>
/// <param name="Loudness">decibels of its loudest moment, as the ear judges it</param>
/// <param name="Takes">how many versions are made</param>
/// <param name="MasterSteps">steps that change the sum of the layers</param>
sealed record SoundRecipe(string Name, double Length, bool IsLoop,
    double Loudness, int Takes, SoundLayer[] Layers, List<SoundStep> MasterSteps);
