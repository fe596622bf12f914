namespace Skelmoor.Tests;

/// <summary>A test that begins after the program has started, but before it loads a saved game or a scene.</summary>
public abstract class SaveTest : DataFolderTest
{
    protected SaveTest() => Start();
}
