namespace Skelmoor.Bake;

/// <param name="Default">as a recipe would write it; empty if a recipe must give the value</param>
/// <param name="Choices">the allowed words</param>
sealed record StepParameter(string Name, SoundValueKind Kind, string Default = "", string[]? Choices = null);

/// <summary>An operation that recipes can use.</summary>
/// <param name="IsSource">whether it makes a sound, or changes one</param>
sealed record StepKind(string Name, bool IsSource, StepParameter[] Parameters, Action<SoundSignal, StepValues> Apply)
{
    public static readonly Dictionary<string, StepKind> All =
        SoundSources.All.Concat(SoundModifiers.All).ToDictionary(kind => kind.Name);
}

/// <summary>The values of a step in one take.</summary>
sealed class StepValues(SoundStep step, Random random, int startIndex)
{
    readonly Dictionary<string, Func<double, double>> values =
        step.Values.ToDictionary(it => it.Key, it => it.Value.CreateCurve(random, startIndex));

    /// <summary>Returns a value over time, in seconds.</summary>
    public Func<double, double> GetCurve(string name) => values[name];

    /// <summary>Returns a value that doesn't change over time.</summary>
    public double GetValue(string name) => values[name](0);

    public string GetWord(string name) => step.Words[name];
}
