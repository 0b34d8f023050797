using System.Reflection;
using ContentBuilder;

// Writes all art and content into bundles, as far as they have changed. Runs in the project's own folder.
if (args is not [var folder])
{
    Console.Error.WriteLine("ContentBuilder FOLDER");
    return 2;
}

try
{
    Shelf[] bundles = [.. SoundShelves.Numbered(folder), .. SceneShelves.In(folder)];
    Workshop.Build(folder,
    [
        .. ToyShelves.All, MotionShelf.Motions, PortraitShelf.Portraits, AboveShelf.Above, GroundShelf.Grounds, PictureShelves.Skin, EffectShelf.Effects,
        TextShelf.Texts, .. SoundShelves.All, ScriptShelf.Scripts, .. bundles,
    ]);
    GameBundles.Write(folder, bundles.Select(bundle => bundle.Name));
    return 0;
}
catch (Exception error)
{
    // Many things are made at the same time; only the first mistake matters.
    while (error is AggregateException or TargetInvocationException) error = error.InnerException!;
    // Whoever writes content made that one; the rest is for whoever writes its words.
    Console.Error.WriteLine(error.GetType() == typeof(ArgumentException) ? error.Message : error);
    return 1;
}
