/*
 * Draws small worlds into a real window and compares single pixels with the expected colours. The
 * constructor links device, window, world and a flat camera; the tests add things through Square,
 * Cube and Frame, and Shows draws a frame, reads it back and checks it. The screen of 90 × 160
 * stands in the middle of a window of 200 × 160, so its left edge is at column 55. With a half
 * height of 8, one unit is 10 pixels and the world's origin lies at (45, 80) of the screen,
 * counted from the lower left. Dispose closes the world before the window it was drawn in.
 */
using Engine.Desktop;
using SDL;

namespace Tests.Drawing;

/// <summary>What really appears, in a window that is as small as it can be.</summary>
public sealed class PictureTests : IDisposable
{
    private static readonly Color Red = Color.Rgb(0xFF0000), Green = Color.Rgb(0x00FF00), Blue = Color.Rgb(0x0000FF);

    private readonly Device device = new() { ScreenSize = new(90, 160) };
    private readonly GameWindow window;
    private readonly World world;
    private readonly Camera camera;

    public PictureTests()
    {
        // Wider than the screen on purpose: (200 - 90) / 2 leaves 55 columns on each side, which
        // some tests look at.
        window = new(device, "Test", (200, 160));
        world = new World(device);
        device.Worlds.Add(world);
        camera = world.Create<Camera>("Camera");
        camera.Clearing = Clearing.Color;
        camera.Background = Color.Black;
        camera.IsFlat = true;
        camera.HalfHeight = 8;
    }

    public void Dispose()
    {
        world.Close();
        window.Dispose();
    }

    [Fact]
    public void ATextureThatWasShownReadsItsPixelsAgain()
    {
        using var bundle = Bundle.FromBytes(new(), Bundle.Write([("picture", StoredForm.Write(new Texture(1, 2, [1, 2, 3, 4, 5, 6, 7, 8])))]))!;
        var texture = bundle.First<Texture>()!;
        texture.Relieve();
        Assert.Equal([1, 2, 3, 4, 5, 6, 7, 8], texture.Pixels);
        texture.Pixels[0] = 9;
        texture.Apply();
        // The pixels now differ from those in the bundle, so relieving the texture again must not
        // bring the stored 1 back.
        texture.Relieve();
        Assert.Equal(9, texture.Pixels[0]);
    }

    [Fact]
    public void XPointsRightYUpAndZAway()
    {
        Cube(new(3, 0, 10), Red);
        Cube(new(0, 5, 10), Green);
        Cube(new(0, 0, 10), Red);
        Cube(new(0, 0, 5), Blue);
        // The cube at X = 3 is expected at column 45 + 30 = 75, the one at Y = 5 in row 80 + 50 =
        // 130. The two black points are their mirror images and would be coloured if an axis were
        // reversed.
        Shows((75, 80, Red), (45, 130, Green), (45, 80, Blue), (15, 80, Color.Black), (45, 30, Color.Black));
        camera.IsFlat = false;
        // At distance 10 this angle shows 10 × 0.8 = 8 units above the middle, as much as the flat
        // camera does, so the same pixels can be checked.
        camera.FieldOfView = 2 * MathF.Atan(0.8f) * 180 / MathF.PI;
        Shows((75, 80, Red), (45, 130, Green), (45, 80, Blue), (15, 80, Color.Black), (45, 30, Color.Black));
    }

    [Fact]
    public void HigherOrdersCoverNearerThings()
    {
        // The red square is farther away and made first; only its higher order puts it on top.
        Square(Red, 0, 5).Order = 1;
        Square(Green, 0, 3).Order = 0;
        Shows((45, 80, Red));
    }

    /// <summary>What is in sight keeps its colours.</summary>
    [Fact]
    public void WhatIsHiddenShinesThroughWithAContour()
    {
        Cube(new(3, 0, 10), Blue);
        Cube(new(0, 0, 10), Blue);
        // Runs before the green cube exists, so that one gets no contour and only hides the cube
        // behind it.
        foreach (var cube in world.FindAll<MeshRenderer>())
        {
            var contour = cube.Object.Add<Contour>();
            contour.Color = Red;
            contour.Glow = 1;
        }

        Cube(new(0, 0, 5), Green);
        Shows((45, 80, Red), (75, 80, Blue), (75, 100, Color.Black));
    }

    /// <summary>Seen from above: two soft things of 2 units, and what is between them.</summary>
    [Theory]
    [InlineData(2.2f, true)]
    [InlineData(3.2f, false)]
    public void SoftThingsThatAreNearFlowTogether(float aside, bool isOne)
    {
        var down = Rotation.FromEuler(90, 0, 0);
        camera.Transform.Position = new(0, 20, 0);
        camera.Transform.Rotation = down;
        // Only the skin is on this layer. The spots are seen by the two cameras above, whose
        // pictures the skin then shows as one surface.
        camera.LayerMask = 1;
        var skin = world.Create<MeshRenderer>("Skin");
        skin.Material = new("jelly");
        skin.Transform.Rotation = down;
        skin.Transform.LocalScale = new(8, 8, 1);
        JellyArena.Liquid.Cover(skin, Above(JellyArena.Liquid.HeightLayer), Above(JellyArena.Liquid.ColorLayer));
        foreach (var x in new[] { -aside, aside })
        {
            // The height is handed on as a colour, since a picture is what carries it to the skin.
            Spot(x, JellyArena.Liquid.HeightLayer, false, JellyArena.Liquid.HeightOf(0.1f, 1.5f));
            Spot(x, JellyArena.Liquid.ColorLayer, true, Green);
        }

        window.Draw();
        var shown = window.Read();
        // The first point is the middle of the right spot, the second lies halfway between both.
        // The middles are 4.4 or 6.4 units apart, and only the smaller distance may close the gap.
        Assert.True(shown[100 + (int)(aside * 10), 80].G > 0.3f);
        Assert.Equal(isOne, shown[100, 80].G > 0.3f);

        Camera Above(int layer)
        {
            var above = world.Create<Camera>("Above");
            above.IsMain = false;
            above.IsFlat = true;
            above.HalfHeight = 8;
            // Drawn before the main camera, which needs both pictures in the same frame.
            above.Depth = -1;
            above.LayerMask = 1 << layer;
            above.Clearing = Clearing.Color;
            above.Background = default;
            above.Transform.Position = new(0, 10, 0);
            above.Transform.Rotation = down;
            return above;
        }

        void Spot(float x, int layer, bool isColor, Color color)
        {
            var spot = world.Create<SpriteRenderer>("Spot");
            spot.Sprite = White(2);
            spot.Material = JellyArena.Liquid.SpotLook(isColor);
            spot.Color = color;
            spot.Transform.Position = new(x, 0, 0);
            spot.Transform.Rotation = down;
            spot.Transform.LocalScale = new(2 * JellyArena.Liquid.Reach);
            spot.Object.Layer = layer;
        }
    }

    /// <summary>As what grows out of the ground is at first.</summary>
    [Theory]
    [InlineData(-90, 0, 1)]
    [InlineData(0, 1, 0)]
    public void WhatIsPressedFlatIsNotBlack(float pitch, float height, float depth)
    {
        var cube = Cube(new(0, 0, 5), Color.White);
        cube.Material = new("lit");
        cube.Transform.Rotation = Rotation.FromEuler(pitch, 0, 0);
        // A scale of 0 cannot be inverted, so normals worked out from the inverse would be lost
        // and the light with them. Each row turns the flattened side towards the camera.
        cube.Transform.LocalScale = new(1, height, depth);
        window.Draw();
        Assert.True(window.Read()[100, 80].G > 0.3f);
    }

    /// <summary>What is in no picture itself may still stand in the sun.</summary>
    [Fact]
    public void TheUnseenCastsItsShadow()
    {
        camera.Transform.Position = new(0, 20, 0);
        camera.Transform.Rotation = Rotation.FromEuler(90, 0, 0);
        world.Drawing.Surroundings.ToSun = Vector3.UnitY;
        var ground = Cube(new(0, -1, 0), Color.White);
        ground.Material = new("lit");
        ground.Transform.LocalScale = new(14, 1, 14);
        // Measured before the cube exists, as the value to compare its shadow with.
        var bright = At(45, 80);
        var cube = Cube(new(0, 4, 0), Red);
        cube.Material = new("lit") { IsInvisible = true, WritesDepth = false };
        // The sun stands straight above, so the shadow falls right below the cube, on columns 35
        // to 55. Column 75 lies outside and must stay as bright as before.
        Assert.True(At(45, 80) < bright - 0.05f);
        Assert.Equal(bright, At(75, 80), 0.02f);

        float At(int x, int y)
        {
            window.Draw();
            return window.Read()[55 + x, y].G;
        }
    }

    /// <summary>A portrait is often taken only once.</summary>
    [Fact]
    public void TheFirstPictureInATextureHasTheSameShadowsAsTheNext()
    {
        var ground = Cube(new(0, -1, 0), Color.White);
        ground.Material = new("lit");
        ground.Transform.LocalScale = new(14, 1, 14);
        ground.Object.Layer = 1;
        world.Drawing.Surroundings.ToSun = Vector3.UnitY;
        var above = world.Create<Camera>("Above");
        above.Target = new(20, 20);
        above.Clearing = Clearing.Color;
        above.IsMain = false;
        // Switched off, it draws only when TakePicture asks for it, so no earlier frame can have
        // prepared its shadows.
        above.Enabled = false;
        above.LayerMask = 1 << 1;
        above.Transform.Position = new(0, 20, 0);
        above.Transform.Rotation = Rotation.FromEuler(90, 0, 0);
        camera.LayerMask = 1;
        Square(Color.White, 0, 5).Sprite = new(above.Target, pixelsPerUnit: 4);
        // Taken has to run for the first time here: the second call, inside the assertion, gives
        // the value that the first must already have reached.
        var first = Taken();
        Assert.Equal(Taken(), first);

        Color Taken()
        {
            above.TakePicture();
            window.Draw();
            return window.Read()[100, 80];
        }
    }

    [Fact]
    public void WhereNoCameraClearsNothingOfTheLastPictureStays()
    {
        camera.Clearing = Clearing.Nothing;
        var frame = world.Create<Frame>("Frame");
        frame.Inner = new(0, 0, 20, 160);
        Shows((10, 80, Green));
        frame.Inner = new(60, 0, 20, 160);
        window.Draw();
        var shown = window.Read();
        // Column 65 is column 10 of the screen, green in the frame before. It must now look like
        // the margin, which no camera paints.
        Near(shown[0, 0], shown[65, 80]);
        Near(Green, shown[125, 80]);
    }

    [Fact]
    public void WhereNoCameraClearsNothingHidesWhatLiesBehindIt()
    {
        camera.Clearing = Clearing.Nothing;
        Cube(new(0, 0, 10), Green);
        var near = Cube(new(0, 0, 5), Red);
        Shows((45, 80, Red));
        // The depth of the last frame has to go as well: if the red cube's stayed, the green one
        // behind it would fail the depth test and not appear.
        near.Enabled = false;
        Shows((45, 80, Green));
    }

    [Fact]
    public void ACameraThatClearsNothingDrawsIntoANewPicture()
    {
        var film = world.Create<Camera>("Film");
        film.Target = new(20, 20);
        film.Clearing = Clearing.Nothing;
        film.IsMain = false;
        film.Depth = -1;
        film.LayerMask = 1 << 1;
        Cube(new(0, 0, 5), Red).Object.Layer = 1;
        camera.LayerMask = 1;
        Square(Color.White, 0, 5).Sprite = new(film.Target, pixelsPerUnit: 4);
        // The target is new and its camera clears nothing, so the cube appears only if the first
        // use of a texture starts with clean colour and depth.
        Shows((45, 80, Red));
    }

    [Fact]
    public void MasksCutAndOthersPassThem()
    {
        var hole = world.Create<SpriteMask>("Hole");
        hole.Sprite = White(4);
        hole.Transform.Position = new(0, 0, 1);
        Square(Red, -3, 5, 9).Masking = Masking.VisibleInside;
        Square(Blue, 0, 6, 16).Masking = Masking.VisibleOutside;
        // The hole reaches from column 25 to 65 and the red square ends at 60. At 60 there is thus
        // neither red, which has ended, nor blue, which is cut out by the hole.
        Shows((35, 80, Red), (5, 80, Blue), (85, 80, Blue), (60, 80, Color.Black));
    }

    [Fact]
    public void ACanvasClipsInUnitsOfTheScreen()
    {
        var canvas = world.Create<Frame>("Frame");
        canvas.Inner = new(20, 30, 40, 50);
        // The clip runs from 20 to 60 across and from 30 to 80 upwards, while Frame paints the
        // whole screen. The points lie just inside and just outside these edges.
        Shows((21, 31, Green), (58, 78, Green), (18, 31, Color.Black), (61, 50, Color.Black), (40, 81, Color.Black));
    }

    [Fact]
    public void TheScreenKeepsItsShapeInAWideWindow()
    {
        camera.Background = Green;
        window.Draw();
        var shown = window.Read();
        Assert.Equal((200, 160), (shown.Width, shown.Height));
        Near(Green, shown[56, 80]);
        Near(Green, shown[144, 80]);
        // Columns 53 and 147 lie just outside the screen's 55 to 144. They must have the colour of
        // the window's corner, not the camera's background.
        Near(shown[0, 0], shown[53, 80]);
        Near(shown[0, 0], shown[147, 80]);
        Assert.NotEqual(Green, shown[0, 0]);
    }

    /// <summary>Many games on phones end when the player goes elsewhere.</summary>
    [Fact]
    public unsafe void TheProgramEndsWhenItIsAskedToWhileTheWindowIsLeft()
    {
        device.FocusChanged += _ => device.Quit();
        var left = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST };
        SDL3.SDL_PushEvent(&left);
        // One frame has to take the event from the queue, call the handler and carry out its
        // request to quit.
        window.Frame();
        Assert.True(window.IsClosed);
    }

    [Fact]
    public void OnlyChangedRowsOfATextureAreSent()
    {
        var sprite = Square(Red, 0, 5, 16);
        // Sends the whole texture to the card first; otherwise the later Apply could not show that
        // it sends a part.
        Shows((45, 120, Red), (45, 40, Red));
        var texture = sprite.Sprite!.Texture!;
        for (var x = 0; x < 4; x++)
        {
            texture[x, 0] = Blue;
            texture[x, 3] = Blue;
        }

        // Rows 0 and 3 were both changed, but only row 3 is named. Each row is 40 pixels high, so
        // the top turns blue while the bottom still shows the old white.
        texture.Apply(3, 1);
        sprite.Color = Color.White;
        Shows((45, 150, Blue), (45, 10, Color.White));
    }

    [Fact]
    public void MaterialsThatDidNotComeWithTheContentAreLeftOut()
    {
        Square(Red, 0, 5);
        // A null stands for a material that could not be loaded. It must be passed over in the
        // effects and in Prepare alike.
        camera.Effects.Add(null!);
        world.Drawing.Prepare(null);
        Shows((45, 80, Red));
    }

    [Fact]
    public void WhatCannotBeDrawnKeepsNothingElseFromBeingSeen()
    {
        Square(Red, 0, 5);
        var broken = world.Create<Camera>("Broken");
        broken.Depth = 1;
        broken.Clearing = Clearing.Nothing;
        // Makes the drawing of this camera fail. It comes after the main camera and before the
        // overlay, and both must still be seen, as they must in spite of the copy ordered with
        // nulls.
        broken.Effects = null!;
        world.Create<Frame>("Frame").Inner = new(0, 0, 20, 160);
        world.Drawing.Copy(null!, null!, null!);
        Shows((45, 80, Red), (10, 80, Green));
    }

    [Fact]
    public void EffectsChangeWhatWasDrawnBeforeThem()
    {
        var gray = new Material("Unlit/Gray") { WritesDepth = false, TestsDepth = false };
        Cube(new(-2, 0, 10), Red);
        Square(Green, 2, 5);
        camera.SolidEffects.Add(gray);
        // Solid effects run after the cube and before the sprite, so only red becomes gray. Red
        // counts about 0.3 of the brightness and green 0.59, which the second check shows once the
        // effect comes last.
        Shows((25, 80, new(0.3f, 0.3f, 0.3f)), (65, 80, Green));
        camera.SolidEffects.Clear();
        camera.Effects.Add(gray);
        Shows((25, 80, new(0.3f, 0.3f, 0.3f)), (65, 80, new(0.59f, 0.59f, 0.59f)));
    }

    [Fact]
    public void CamerasOfTwoSizesWithEffectsMakeNothingNewInEachFrame()
    {
        var inset = world.Create<Camera>("Inset");
        inset.Depth = 1;
        // Half the screen's size, so the effects need textures in between of two sizes. Both have
        // to be kept for the next frame, or one would be made anew each time.
        inset.Area = new(0, 0, 0.5f, 0.5f);
        foreach (var each in new[] { camera, inset }) each.Effects.Add(new("Unlit/Gray") { WritesDepth = false, TestsDepth = false });
        Allocation.None(() => window.Draw());
    }

    /// <summary>Takes the colours out in two steps, or does nothing.</summary>
    private sealed class Steps : Component, IPictureHook
    {
        public bool IsIdle;

        public PictureStage PictureStage => PictureStage.All;

        public void OnPicture(RenderTexture source, RenderTexture destination)
        {
            var between = World.Drawing.Borrow(45, 80);
            World.Drawing.Copy(source, between, new("Unlit/Gray"));
            // When idle, nothing is written to the destination, and the picture must then stay as
            // the source had it.
            if (!IsIdle) World.Drawing.Copy(between, destination, new("sprite"));
            // Goes back in both cases; otherwise each frame would need another texture.
            World.Drawing.GiveBack(between);
        }
    }

    [Fact]
    public void AHookChangesThePictureInStepsOrLeavesIt()
    {
        Cube(new(-2, 0, 10), Red);
        var steps = camera.Object.Add<Steps>();
        Shows((25, 80, new(0.3f, 0.3f, 0.3f)));
        steps.IsIdle = true;
        Shows((25, 80, Red));
    }

    [Fact]
    public void EffectsCanLearnHowFarThingsAre()
    {
        Cube(new(-2, 0, 10), Red);
        // Effects can read distances only if the camera is asked to keep them.
        camera.DepthMode = DepthMode.Depth;
        var outline = new Material("Pictures/Outline") { WritesDepth = false, TestsDepth = false };
        outline.SetKeyword("OUTLINE_USE_DEPTH", true);
        outline.Values.Set("_EdgeColor", Blue);
        outline.Values.Set("_Lens", new Vector4(camera.Near, camera.Far, 1, 0));
        outline.Values.Set("_DepthThresholds", new Vector4(0, 0.001f, 0, 0));
        // So thick that the middle of the cube sees past its edges.
        outline.Values.Set("_Thickness", 40);
        camera.Effects.Add(outline);
        // The cube covers columns 15 to 35, so 40 pixels of thickness reach from its middle over
        // its edge. The second point is too far from it to find any difference in depth.
        Shows((25, 80, Blue), (85, 155, Color.Black));
    }

    [Fact]
    public void PicturesAreTakenAndCopiedWhenAskedFor()
    {
        var film = new RenderTexture(20, 20);
        var copy = new RenderTexture(20, 20);
        var second = world.Create<Camera>("Second");
        second.Target = film;
        second.Clearing = Clearing.Color;
        second.Background = Red;
        second.IsMain = false;
        // The camera draws only on request, so the picture keeps the red background although it is
        // changed to blue after the first frame.
        second.Enabled = false;
        // It must not see what shows its own picture.
        second.LayerMask = 0;
        second.TakePicture();
        Square(Color.White, -2, 5, 3).Sprite = new(film, pixelsPerUnit: 6);
        Square(Color.White, 2, 5, 3).Sprite = new(copy, pixelsPerUnit: 6);
        window.Draw();
        second.Background = Blue;
        // Whoever takes back what he has ordered spoils nothing for others.
        var unwanted = new RenderTexture(20, 20);
        world.Drawing.Copy(film, unwanted, new("Unlit/Gray"));
        // Destroyed between the order and the next frame. The order that follows it must still be
        // carried out.
        unwanted.Destroy();
        world.Drawing.Copy(film, copy, new("Unlit/Gray"));
        Shows((25, 80, Red), (65, 80, new(0.3f, 0.3f, 0.3f)));
    }

    [Fact]
    public void AShaderThatFailsNamesFileAndLineAndShowsLoudly()
    {
        var file = Path.Combine(AppContext.BaseDirectory, "Shaders", "faulty.glsl");
        File.WriteAllText(file, "varying vec4 cover;\n\nvoid main() { nonsense; }\n");
        using var log = new LogProbe();
        Square(Red, 0, 5).Material = new("faulty");
        Shows((45, 80, Color.Rgb(0xFF00FF)));
        // The error stands in the third line of the file written above, so the number must count
        // its lines and not those of any text put before it.
        Assert.Contains(log.Texts, text => text.StartsWith(file + ":3:", StringComparison.Ordinal));
    }

    [Fact]
    public void NoNameLeadsToAShaderElsewhere()
    {
        var elsewhere = Path.Combine(AppContext.BaseDirectory, "elsewhere");
        // The file really exists, so the loud colour comes from refusing the name and not from a
        // missing file. Path.Combine drops the folder when the second part is a full path, so such
        // a name would lead out of Shaders.
        File.Copy(Path.Combine(AppContext.BaseDirectory, "Shaders", "sprite.glsl"), elsewhere + ".glsl", true);
        Square(Red, 0, 5).Material = new(elsewhere);
        Shows((45, 80, Color.Rgb(0xFF00FF)));
    }

    /// <summary>The card believes what it is told, and would write there.</summary>
    [Fact]
    public void RowsThatATextureLacksHaveNotChanged()
    {
        var square = Square(Red, 0, 5);
        Shows((45, 80, Red));
        // The first row plus the count exceeds the largest int, so a check that adds the two
        // without care would get a negative sum and let it pass.
        square.Sprite!.Texture!.Apply(int.MaxValue, 1);
        Shows((45, 80, Red));
        // 2^30 pixels of 4 bytes are 2^32 bytes, which an int without overflow checks would turn
        // into 0.
        Assert.Throws<OverflowException>(() => new Texture(1 << 15, 1 << 15));
    }

    [Fact]
    public void WhoeverTakesAPictureWhileOneIsDrawnSpoilsNone()
    {
        Square(Red, 0, 5);
        Cube(new(3, 0, 10), Green);
        Texture? taken = null;
        // Asks for a second picture in the middle of the first. Both things must still appear in
        // the window, and the photograph has no margins, so its column is 45 and not 100.
        world.Drawing.CameraEnds += _ => taken = device.Photograph(1);
        Shows((45, 80, Red), (75, 80, Green));
        Assert.Equal(Red.Packed, taken![45, 80].Packed);

        Exception? error = null;
        // The exception is caught inside the thread, where it would otherwise end the test run.
        // Join makes sure that it is there before it is checked.
        var elsewhere = new Thread(() => error = Record.Exception(() => device.Photograph(1)));
        elsewhere.Start();
        elsewhere.Join();
        Assert.IsType<InvalidOperationException>(error);
    }

    /// <summary>Who hears that its pixels are damaged may give it others, while the card waits for them.</summary>
    [Fact]
    public void ATextureThatChangesWhileItsPixelsAreReadShowsNoneOfTheMemory()
    {
        const int size = 3000;
        var texture = new Texture(size, size);
        var pixels = texture.PartFromPixels("big");
        var bytes = Bundle.Write([("big", StoredForm.Write(texture)), (pixels.Name, StoredForm.Write(pixels))]);
        // Changes one bit at the end of the bytes, where the pixels were put, so the texture
        // itself can still be found and the damage shows only when its pixels are read.
        bytes[^1] ^= 1;
        using var bundle = Bundle.FromBytes(world.Assets, bytes)!;
        var damaged = bundle.First<Texture>()!;
        // The listener swaps size, format and pixels in the moment the damage is logged. The new
        // texture is given no pixels, so black is expected and the upload must go by the new
        // format.
        using var _ = Log.Listen(_ => damaged.Become(new(size, size, null, TextureFormat.Gray)));
        Square(Red, 0, 5).Sprite = new(damaged, new(0, 0, 100, 100));
        Shows((45, 80, Color.Black));
        Assert.Equal(TextureFormat.Gray, damaged.Format);
    }

    [Fact]
    public void TheSameThingLooksDifferentInAWorldWithOtherValues()
    {
        var square = Square(Color.White, 0, 5);
        world.Drawing.Values.Set("_Color", Red);
        Shows((45, 80, Red));
        var other = new World(device);
        device.Worlds.Add(other);
        // The other world gets copies of the same camera and square, so only its own value of
        // _Color can explain the change from red to green.
        other.Instantiate(camera);
        other.Instantiate(square);
        other.Drawing.Values.Set("_Color", Green);
        device.Worlds.Step(0.02f);
        Shows((45, 80, Green));
        other.Close();
    }

    [Fact]
    public void AStillSceneAllocatesNothing()
    {
        Cube(new(0, 0, 5), Red);
        Square(Green, 2, 3);
        Allocation.None(() => window.Draw());
    }

    private void Shows(params ReadOnlySpan<(int X, int Y, Color Color)> pixels)
    {
        window.Draw();
        var shown = window.Read();
        // The points are given on the screen; 55 moves them past the left margin of the window.
        foreach (var (x, y, color) in pixels) Near(color, shown[55 + x, y]);
    }

    /// <summary>
    /// The alpha read from the window is replaced by 1, so only red, green and blue are compared.
    /// The tolerance covers rounding to 8 bits, and 0.3 in place of 0.299.
    /// </summary>
    private static void Near(Color expected, Color actual) =>
        Assert.True(Vector4.Distance(expected, actual with { A = 1 }) < 0.05f, $"{actual} instead of {expected}");

    private SpriteRenderer Square(Color color, float x, float z, float size = 4)
    {
        var shown = world.Create<SpriteRenderer>("Square");
        shown.Sprite = White(size);
        shown.Color = color;
        shown.Transform.Position = new(x, 0, z);
        return shown;
    }

    /// <summary>Glowing, so that no light changes its colour.</summary>
    private MeshRenderer Cube(Vector3 place, Color color)
    {
        var mesh = new Mesh();
        for (var side = 0; side < 6; side++)
        {
            // Four sides turn about the upright axis in steps of 90 degrees; the last two tip up
            // and down.
            var turn = side < 4 ? Rotation.FromEuler(0, side * 90, 0) : Rotation.FromEuler(side == 4 ? 90 : -90, 0, 0);
            // Read before the corners are added, as the triangles count from here. Each side has
            // four corners of its own, 24 in all, and two triangles that share the first and
            // third.
            var first = mesh.Positions.Count;
            foreach (var corner in new Vector3[] { new(-1, -1, -1), new(-1, 1, -1), new(1, 1, -1), new(1, -1, -1) })
                mesh.Positions.Add(Vector3.Transform(corner, turn));
            mesh.Triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }

        var shown = world.Create<MeshRenderer>("Cube");
        shown.Mesh = mesh;
        shown.Material = new("sprite", color);
        shown.Transform.Position = place;
        return shown;
    }

    private static Sprite White(float size)
    {
        // Without smoothing the four rows keep hard edges, on which the test of changed rows
        // relies.
        var texture = new Texture(4, 4) { IsSmooth = false };
        texture.Pixels.AsSpan().Fill(255);
        // The texture is 4 pixels wide, so a size of 16 units needs 4 / 16 = 0.25 pixels a unit.
        return new(texture, pixelsPerUnit: 4 / size);
    }

    private sealed class Frame : Renderer
    {
        public Rect Inner;

        public override bool IsOverlay => true;

        protected override void OnDraw(Painter painter)
        {
            // Set before the quad is added, so that the quad is cut by it.
            painter.Clip = Inner;
            var corners = painter.Quads(1, SpriteRenderer.Plain, null);
            Vector2[] places = [new(0, 0), new(0, 160), new(90, 160), new(90, 0)];
            // Quads hands out room for the corners, which must be filled in here. They span the
            // whole screen in its own units, so what is visible depends on Inner alone.
            for (var i = 0; i < 4; i++) corners[i] = new(new(places[i], 0), default, Green.Packed);
        }
    }
}
