namespace Skelmoor.Tests;

/// <summary>The program has started, without a scene, and a first load may follow.</summary>
public abstract class SaveTest : DataFolderTest
{
    protected SaveTest() => Start();
}
