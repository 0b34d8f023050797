using ContentBuilder;

// Writes all art and content into bundles, as far as they have changed. Runs in the project's own folder.
if (args is not [var folder])
{
    Console.Error.WriteLine("ContentBuilder FOLDER");
    return 2;
}

try
{
    var scenes = SceneShelves.In(folder).ToArray();
    Workshop.Build(folder,
    [
        .. ToyShelves.All, MotionShelf.Motions, PortraitShelf.Portraits, AboveShelf.Above, GroundShelf.Grounds, PictureShelves.Skin, EffectShelf.Effects,
        TextShelf.Texts, .. SoundShelves.All, ScriptShelf.Scripts, .. scenes,
    ]);
    GameBundles.Write(folder, scenes.Select(scene => scene.Name));
    return 0;
}
catch (Exception error) when (error.GetBaseException() is ArgumentException)
{
    // Many things are made at the same time; only the first mistake matters.
    Console.Error.WriteLine(((error as AggregateException)?.InnerException ?? error).Message);
    return 1;
}
