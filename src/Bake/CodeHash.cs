using System.Reflection;

namespace Skelmoor.Bake;

/// <summary>Hashes of the baker's own code. The project file lists the code, and the build stores the hashes in the program.</summary>
static class CodeHash
{
    /// <summary>Changes with the code that makes pictures, fonts or sounds.</summary>
    public static string Makers { get; } = Read("Makers");

    /// <summary>Changes with the code that makes sounds and music.</summary>
    public static string Synthesiser { get; } = Read("Synthesiser");

    static string Read(string name)
    {
        var metadata = typeof(CodeHash).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>();
        return metadata.Single(it => it.Key == name).Value!;
    }
}
