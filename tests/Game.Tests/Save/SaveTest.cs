namespace Skelmoor.Tests;

/// <summary>A test that begins after the start of the program, before it has loaded a saved game or a scene.</summary>
public abstract class SaveTest : DataFolderTest
{
    protected SaveTest() => Start();
}
