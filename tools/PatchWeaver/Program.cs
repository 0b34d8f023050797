using Mono.Cecil;
using PatchWeaver;

// PatchWeaver ASSEMBLY REFERENCES: puts patch slots into a compiled assembly, in place. REFERENCES is a file with a path a line.
var (path, references) = (args[0], File.ReadAllLines(args[1]));
try
{
    using var resolver = new References(references);
    var reading = new ReaderParameters { InMemory = true, ReadSymbols = true, AssemblyResolver = resolver };
    using var module = ModuleDefinition.ReadModule(path, reading);
    if (module.GetType(Weaver.SlotClass) is not null) return 0;
    new Weaver(module).Run();
    module.Write(path, new WriterParameters { WriteSymbols = true });
    return 0;
}
catch (Exception error)
{
    // What a full disk or a sudden end has cut off would pass for compiled in all further builds: without it the next one makes it anew.
    File.Delete(path);
    Console.WriteLine($"PatchWeaver : error : {error}");
    return 1;
}

internal sealed class References(string[] paths) : DefaultAssemblyResolver
{
    private readonly Dictionary<string, string> pathOf = paths.DistinctBy(Path.GetFileNameWithoutExtension)
        .ToDictionary(path => Path.GetFileNameWithoutExtension(path));

    private readonly Dictionary<string, AssemblyDefinition> read = [];

    public override AssemblyDefinition Resolve(AssemblyNameReference name, ReaderParameters parameters)
    {
        if (read.TryGetValue(name.Name, out var known)) return known;
        return read[name.Name] = pathOf.TryGetValue(name.Name, out var path) ? AssemblyDefinition.ReadAssembly(path, parameters)
            : base.Resolve(name, parameters);
    }
}
