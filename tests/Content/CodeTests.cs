/*
 * Checks how Code finds everything that a method could run, and how Workshop turns scenes into
 * bundles. The private classes at the end are a small program to search: Maker.Make reaches the
 * methods of Deep, each in a way of its own, and the tests look for their names in Reached. No
 * test calls Make; it is handed over as a MethodInfo. The other tests build small scenes into
 * temporary folders, or make the real scenes anew and compare them with the content folder.
 */
using System.Collections.Concurrent;
using System.Reflection;
using ContentBuilder;

namespace Tests.Content;

/// <summary>What is made of code must be made anew whenever any of that code changes.</summary>
public class CodeTests
{
    /// <summary>
    /// Static, so that the search runs once and not for each test case.
    /// </summary>
    private static readonly Code Reached = new(typeof(Maker).GetMethod(nameof(Maker.Make))!);

    /// <summary>
    /// A new way to reach code needs a method in Deep, a use in Maker and a case here. The names
    /// have the form Outer/Nested::Method.
    /// </summary>
    [Theory]
    [InlineData(nameof(Deep.ByCall)), InlineData(nameof(Deep.ByLambda)), InlineData(nameof(Deep.ByLocal)), InlineData(nameof(Deep.ByIterator)),
        InlineData(nameof(Deep.ByProperty))]
    [InlineData(nameof(Deep.ByBase)), InlineData(nameof(Deep.ByOverride)), InlineData(nameof(Deep.ByContract)), InlineData(nameof(Deep.ByLibrary)),
        InlineData(nameof(Deep.ByHeirForLibrary)), InlineData(nameof(Deep.ByGenericMaker))]
    [InlineData(nameof(Deep.ByFirstUse)), InlineData(nameof(Deep.ByName)), InlineData(nameof(Deep.ByGenericHome)), InlineData(nameof(Deep.ByHandedMethod))]
    public void WhateverCouldRunIsFound(string method) => Assert.Contains($"Tests.Content.CodeTests/Deep::{method}", Reached.Names);

    [Fact]
    public void WhatCannotRunIsLeftOut()
    {
        // ByNobody has no caller; ByNamesake sits in a class that is made but is no Thing;
        // ByAbsentObject needs an Unmade, and none is made; ByAbsentWorld needs a world, and Make
        // starts none.
        foreach (var method in (string[])[nameof(Deep.ByNobody), nameof(Deep.ByNamesake), nameof(Deep.ByAbsentObject), nameof(Deep.ByAbsentWorld)])
            Assert.DoesNotContain($"Tests.Content.CodeTests/Deep::{method}", Reached.Names);
        // This holds for its Weight too, although Make calls Weight on things: with no instance,
        // that override cannot run.
        Assert.DoesNotContain(Reached.Names, name => name.StartsWith("Tests.Content.CodeTests/Unmade::", StringComparison.Ordinal));
    }

    /// <summary>Whatever takes one is left out where no world is made; but for properties, which may be emptied.</summary>
    [Fact]
    public void NobodyIsHandedNothingInPlaceOfAWorld()
    {
        const BindingFlags all = BindingFlags.Static | BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        // World and World? are the same type at run time; only the nullability marks tell them
        // apart.
        var marks = new NullabilityInfoContext();
        Assert.Empty(from file in Code.Assemblies
                     from type in Assembly.Load(Path.GetFileNameWithoutExtension(file)).GetTypes()
                     from method in type.GetMethods(all)
                     where !method.Name.StartsWith("set_", StringComparison.Ordinal)
                     from parameter in method.GetParameters()
                     where parameter.ParameterType == typeof(World) && !parameter.IsOptional
                     where marks.Create(parameter).WriteState == NullabilityState.Nullable
                     select $"{type}.{method.Name}");
    }

    [Fact]
    public void EachStartHasItsOwnKeyAndKeepsIt()
    {
        var one = typeof(Deep).GetMethod(nameof(Deep.ByCall))!;
        var other = typeof(Deep).GetMethod(nameof(Deep.ByNobody))!;
        // Two separate searches from one method must agree, or things would be made anew although
        // no code has changed.
        Assert.Equal(new Code(one).Key, new Code(one).Key);
        Assert.NotEqual(new Code(one).Key, new Code(other).Key);
        Assert.NotEqual(Reached.With(one), Reached.With(other));
    }

    /// <summary>What was found stays true for as long as none of these assemblies changes.</summary>
    [Fact]
    public void EachAssemblyInWhichSomethingWasLookedUpIsNoted()
    {
        // Paint only reads a field of a type in Art, and that is enough for Art to be noted.
        Assert.Equal(["Art", "Tests"], OriginsOf(nameof(Maker.Paint)));
        Assert.DoesNotContain("Art", OriginsOf(nameof(Maker.Make)));

        static IEnumerable<string> OriginsOf(string method)
        {
            var origins = new CodeReach(null, [typeof(Maker).GetMethod(method)!]).Origins;
            // Origins has one bit for each assembly, at its index in Code.Assemblies: a value of
            // 5, bits 0 and 2, stands for the first and the third.
            return from assembly in Code.Assemblies.Index() where (origins & 1 << assembly.Index) != 0 select Path.GetFileNameWithoutExtension(assembly.Item);
        }
    }

    /// <summary>The cache lets go of what was not used for long, or has no room.</summary>
    [Fact]
    public void ASceneThatTheCacheHasForgottenIsStillListed()
    {
        // Forget deletes each cache file that begins with this name, so no real scene may have a
        // name that starts with it.
        const string name = "trial of the cache";
        var folder = Directory.CreateTempSubdirectory();
        try
        {
            // The folder stays through both rounds while the cache is emptied before each. In the
            // second round the scene already lies in the folder but is unknown to the cache, and
            // it must be listed all the same.
            for (var time = 1; time <= 2; time++)
            {
                Forget();
                Workshop.Build(folder.FullName, [Scene(name)], null);
                Assert.True(new AssetStore(folder.FullName).Has(name));
            }
        }
        finally
        {
            // Runs after a failure too, so that nothing of the trial stays in the cache.
            Forget();
            folder.Delete(true);
        }

        static void Forget()
        {
            if (Path.GetDirectoryName(Workshop.FileOf(name)) is { } cache && Directory.Exists(cache))
                Array.ForEach(Directory.GetFiles(cache, name + "*"), File.Delete);
        }
    }

    /// <summary>A scene gets another name, and another one takes its old name for a folder.</summary>
    [Fact]
    public void WhatIsNoLongerMadeMakesRoom()
    {
        var folder = Directory.CreateTempSubdirectory();
        try
        {
            // Each round builds one scene into the same folder. "trial" is first a folder, then a
            // file, then a folder again, so what the previous build left has to go before the new
            // file can be written.
            foreach (var name in new[] { "trial/of room", "trial", "trial/of more" })
            {
                Workshop.Build(folder.FullName, [Scene(name)], null);
                Assert.Equal([name], new AssetStore(folder.FullName).List(""));
            }

            Assert.False(File.Exists(Path.Combine(folder.FullName, "trial/of room")));
            // In one build these cannot give way to each other: "trial" would have to be a file
            // and a folder at once, and two scenes called "trial/of more" would share one file.
            foreach (var (name, told) in new[] { ("trial", "same name"), ("trial/of more", "two bundles") })
                Assert.Contains(told, Assert.Throws<ArgumentException>(
                    () => Workshop.Build(folder.FullName, [Scene(name), Scene("trial/of more")], null)).Message);
        }
        finally
        {
            folder.Delete(true);
        }
    }

    /// <summary>
    /// A shelf whose batch makes a single empty scene, under the name of the shelf itself.
    /// </summary>
    private static Shelf Scene(string name) => new(name, new Batch(() => "", _ => [new(name, () => new SceneObject())])) { UsesArt = true };

    /// <summary>The whole way: every scene that lies there is what would be made now.</summary>
    [Fact]
    public void NoSceneIsOlderThanItsCode()
    {
        // The content folder has to be built before this test runs, as each scene's file is read
        // from it.
        var folder = Folders.Default.Content!;
        // Takes entries from several threads at once, should ForEach use them.
        var old = new ConcurrentBag<string>();
        Workshop.ForEach([.. SceneShelves.All], scene =>
        {
            var art = AssetStore.Above(folder);
            var there = File.ReadAllBytes(Path.Combine(folder, scene.Name));
            var now = Workshop.Make(art, scene);
            // Angles may be kept as such or as a turn, whatever was asked for first.
            if (!now.AsSpan().SequenceEqual(there) && Read(now, art) != Read(there, art)) old.Add(scene.Name);
        });
        Assert.Empty(old);

        // Puts all assets of a bundle into one text. It is asked only when the bytes differ, and
        // tells whether they differ in meaning or just in the way they are written.
        static string Read(byte[] bundle, AssetStore art)
        {
            using var open = Bundle.FromBytes(AssetStore.Above(Folders.Default.Content), bundle)!;
            return string.Concat(open.All().Select(asset => AssetText.Of(asset, art)));
        }
    }

    private static class Maker
    {
        public static int Make()
        {
            Deep.ByCall();
            // The body of Steps does not run at the call but while it is enumerated.
            foreach (var step in Steps()) _ = step;
            // Reading First.Value is what sets off the initializer of that field, and with it
            // ByFirstUse.
            var sum = new[] { 1, 2 }.Sum(number => Deep.ByLambda() + number) + Local() + Speed + First.Value;
            // Weight is called on Thing, so the search has to know which heirs are made. Blue is
            // made only through New, whose body does not name it.
            foreach (var thing in new Thing[] { new Red(), New<Blue>() }) sum += thing.Weight();
            IWorker worker = new Worker();
            worker.Work();
            // No CompareTo is called here: the library does so from within Sort, through
            // IComparable.
            Array.Sort([new Sorted(), new SortedHeir()]);
            _ = new Namesake();
            // The method is named by a text only, so no call in the code leads to it.
            typeof(Named).GetMethod("Find")!.Invoke(null, null);
            new Home<Red>().Open();
            Action call = Deep.ByHandedMethod;
            call();
            // Null is all that Leave ever gets, so the call within it cannot happen.
            Leave(null);
            return sum;

            static int Local() => Deep.ByLocal();
        }

        /// <summary>Nothing runs there for it, but something may once that field gets a beginning.</summary>
        public static object Paint() => Toys.Detail.Crowd;

        private static void Leave(Unmade? thing)
        {
            thing?.Work();
            // The search has to see that no world is made on the way from Make, and so leave out
            // Stop and what it calls.
            if (World.CurrentOrNone is { } world) Stop(world);
        }

        private static void Stop(World world) => Deep.ByAbsentWorld(world);

        private static int Speed => Deep.ByProperty();

        private static T New<T>() where T : new() => new();

        private static IEnumerable<int> Steps()
        {
            yield return Deep.ByIterator();
        }
    }

    private interface IWorker
    {
        void Work();
    }

    private abstract class Thing
    {
        /// <summary>
        /// Reached from the constructors of the heirs, as a Thing itself cannot be made.
        /// </summary>
        protected Thing() => Deep.ByBase();

        public abstract int Weight();
    }

    private sealed class Red : Thing
    {
        public override int Weight() => Deep.ByOverride();
    }

    private sealed class Blue : Thing
    {
        public override int Weight() => Deep.ByGenericMaker();
    }

    private sealed class Unmade : Thing
    {
        public override int Weight() => 0;

        public void Work() => Deep.ByAbsentObject();
    }

    private sealed class Worker : IWorker
    {
        /// <summary>
        /// An explicit implementation, which can be called only through IWorker.
        /// </summary>
        void IWorker.Work() => Deep.ByContract();
    }

    private class Sorted : IComparable<Sorted>
    {
        public virtual int CompareTo(Sorted? other) => Deep.ByLibrary();
    }

    private sealed class SortedHeir : Sorted
    {
        public override int CompareTo(Sorted? other) => Deep.ByHeirForLibrary();
    }

    /// <summary>Is no <see cref="Thing"/>.</summary>
    private class Namesake
    {
        public virtual int Weight() => Deep.ByNamesake();
    }

    private static class First
    {
        public static readonly int Value = Deep.ByFirstUse();
    }

    private static class Named
    {
        public static void Find() => Deep.ByName();
    }

    private sealed class Home<T>
    {
        /// <summary>
        /// The lambda belongs to a generic class, and runs only because ToArray enumerates what
        /// Select returns.
        /// </summary>
        public void Open() => new[] { 1 }.Select(_ => Deep.ByGenericHome()).ToArray();
    }

    /// <summary>
    /// Each method has one caller at most. A second one from elsewhere in Maker would let a test
    /// pass although the way it stands for is no longer found.
    /// </summary>
    private static class Deep
    {
        public static int ByCall() => 1;
        public static int ByLambda() => 2;
        public static int ByLocal() => 3;
        public static int ByIterator() => 4;
        public static int ByProperty() => 5;
        public static int ByBase() => 6;
        public static int ByOverride() => 7;
        public static int ByContract() => 8;
        public static int ByLibrary() => 9;
        public static int ByGenericMaker() => 10;
        public static int ByFirstUse() => 11;
        public static int ByName() => 12;
        public static int ByGenericHome() => 13;
        public static void ByHandedMethod() { }
        public static int ByHeirForLibrary() => 14;
        public static int ByNobody() => 15;
        public static int ByNamesake() => 16;
        public static void ByAbsentObject() { }
        public static void ByAbsentWorld(World world) => _ = world.Clock;
    }
}
