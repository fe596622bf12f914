namespace Skelmoor.Bake;

/// <summary>Something that a signal passes through, sample by sample.</summary>
public interface IFilter
{
    float Next(float input);
}
