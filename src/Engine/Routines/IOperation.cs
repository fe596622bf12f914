namespace Skelmoor.Skedra;

/// <summary>Something that goes on by itself, such as a web request, and that a routine can wait for.</summary>
public interface IOperation
{
    bool IsDone { get; }
}
