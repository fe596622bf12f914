namespace Skelmoor.Skedra;

/// <summary>An asynchronous operation, such as a web request, that a routine can wait for.</summary>
public interface IOperation
{
    bool IsDone { get; }
}
