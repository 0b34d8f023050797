/*
 * Asks a linked program once which uniforms it has, then fills them from materials at each use.
 * The constructor turns them into wishes; Use binds their pictures and sends the other values only
 * if their sources have changed. TextureOf and ValueOf decide which source wins. OpenGL keeps
 * uniform values with the program, which is what makes skipping possible, and it sets them on the
 * program in use, so Use must come before the public Set.
 */
using Silk.NET.OpenGL;

namespace Engine.Desktop.Graphics;

/// <summary>One compiled variant of a shader, and the values that it asks materials for.</summary>
internal sealed unsafe class ShaderProgram
{
    /// <summary>
    /// Unit is -1 for whatever is not a picture; Use tells the two apart by that.
    /// </summary>
    private readonly record struct Wish(string Name, int Place, UniformType Type, int Unit);

    private const string MainPicture = "_MainTex";

    private readonly GL gl;
    private readonly uint id;
    private readonly Wish[] wishes;
    private Material? lastMaterial;
    private ValueSet? lastValues, lastCommon;
    private Texture? lastTexture;
    private (int, int, int) lastVersions;

    public ShaderProgram(GL gl, uint id)
    {
        this.gl = gl;
        this.id = id;
        gl.UseProgram(id);
        // uint.MaxValue is OpenGL's answer for a block that does not exist. Binding 0 is where
        // Drawer attaches its view buffer.
        var view = gl.GetUniformBlockIndex(id, "View");
        if (view != uint.MaxValue) gl.UniformBlockBinding(id, view, 0);
        var found = new List<Wish>();
        var unit = 0;
        gl.GetProgram(id, ProgramPropertyARB.ActiveUniforms, out var count);
        for (uint i = 0; i < count; i++)
        {
            var name = gl.GetActiveUniform(id, i, out _, out var type);
            var place = gl.GetUniformLocation(id, name);
            // Members of a uniform block have no location; the buffer fills them.
            if (place < 0) continue;
            // These two have fixed units and get no wish, so no material is asked for them. Other
            // pictures count up from 0, and up to six of them stay below DepthUnit, which is 6.
            if (name is "shadowMap" or "cameraDepth")
            {
                gl.Uniform1(place, name == "shadowMap" ? Drawer.ShadowUnit : Drawer.DepthUnit);
                continue;
            }

            var isTexture = type == UniformType.Sampler2D;
            if (isTexture) gl.Uniform1(place, unit);
            found.Add(new(name, place, type, isTexture ? unit++ : -1));
        }

        wishes = [.. found];
    }

    /// <summary>
    /// Takes it into use with the values of a material, those of a renderer laid over them, and those of the world below.
    /// </summary>
    public void Use(TextureShelf textures, Material material, ValueSet? values, Texture? texture, ValueSet? common = null)
    {
        gl.UseProgram(id);
        // Done even when nothing has changed, because all programs share the texture units and
        // another may have bound its own pictures there.
        foreach (var wish in wishes)
            if (wish.Unit >= 0) textures.Bind(wish.Unit, TextureOf(wish.Name, material, values, texture));

        // The same object can hold new values, so versions are compared besides references. A
        // missing set counts as version 0.
        var versions = (material.Values.Version, values?.Version ?? 0, common?.Version ?? 0);
        if (ReferenceEquals(material, lastMaterial) && ReferenceEquals(values, lastValues) && ReferenceEquals(texture, lastTexture)
            && ReferenceEquals(common, lastCommon) && versions == lastVersions) return;
        lastMaterial = material;
        lastValues = values;
        lastTexture = texture;
        lastCommon = common;
        lastVersions = versions;
        foreach (var wish in wishes)
        {
            if (wish.Unit >= 0) continue;
            if (wish.Type != UniformType.FloatMat4)
            {
                Set(wish, ValueOf(wish.Name, material, values, common));
                continue;
            }

            SetMatrix(wish, material, values, common);
        }
    }

    /// <summary>One that nobody has named is somebody else's to set.</summary>
    private void SetMatrix(in Wish wish, Material material, ValueSet? values, ValueSet? common)
    {
        // A matrix is kept as four vectors, and the first decides whether anybody named it.
        // Without this return, ValueOf would give zeros and overwrite a matrix set by name, such
        // as the sky's _ToWorld.
        var first = ValueSet.ColumnOf(wish.Name, 0);
        if (!(values?.Has(first) ?? false) && !material.Values.Has(first) && !(common?.Has(first) ?? false)) return;
        var columns = stackalloc Vector4[4];
        for (var i = 0; i < 4; i++) columns[i] = ValueOf(ValueSet.ColumnOf(wish.Name, i), material, values, common);
        gl.UniformMatrix4(wish.Place, 1, false, (float*)columns);
    }

    /// <summary>
    /// A name that the program does not have is passed over silently. The remembered sources stay
    /// as they are, so a later Use with the same ones leaves this value in place.
    /// </summary>
    public void Set(string name, in Matrix4x4 value)
    {
        foreach (var wish in wishes)
        {
            if (wish.Name != name) continue;
            fixed (Matrix4x4* data = &value) gl.UniformMatrix4(wish.Place, 1, false, (float*)data);
        }
    }

    /// <summary>
    /// Uses the same lookup as Use, so the variant chosen by this answer agrees with the picture
    /// that is then bound.
    /// </summary>
    public static bool HasPicture(Material material, ValueSet? values, Texture? texture) =>
        TextureOf(MainPicture, material, values, texture) != null;

    private static Texture? TextureOf(string name, Material material, ValueSet? values, Texture? texture)
    {
        // The texture handed in replaces only _MainTex; other names go to the renderer's values
        // first and then to the material.
        if (texture != null && name == MainPicture) return texture;
        return values != null && values.GetTexture(name) is { } own ? own : material.Values.GetTexture(name);
    }

    /// <summary>
    /// The first set that has the name wins: renderer, material, world. If none does, _MainTex_ST
    /// gives (1, 1, 0, 0), _Color gives ones and the rest zeros.
    /// </summary>
    private static Vector4 ValueOf(string name, Material material, ValueSet? values, ValueSet? common)
    {
        if (values is not null && values.Has(name)) return values.Get(name);
        if (material.Values.Has(name)) return material.Values.Get(name);
        if (common is not null && common.Has(name)) return common.Get(name);
        if (name.EndsWith("_ST", StringComparison.Ordinal)) return new(1, 1, 0, 0);
        return name == "_Color" ? Vector4.One : Vector4.Zero;
    }

    private void Set(in Wish wish, Vector4 value)
    {
        // Smaller types take the leading components, and whole numbers drop the fraction: 2.9
        // becomes 2. Types not listed are left unset.
        switch (wish.Type)
        {
            case UniformType.Float: gl.Uniform1(wish.Place, value.X); break;
            case UniformType.FloatVec2: gl.Uniform2(wish.Place, value.X, value.Y); break;
            case UniformType.FloatVec3: gl.Uniform3(wish.Place, value.X, value.Y, value.Z); break;
            case UniformType.FloatVec4: gl.Uniform4(wish.Place, value.X, value.Y, value.Z, value.W); break;
            case UniformType.Int or UniformType.Bool: gl.Uniform1(wish.Place, (int)value.X); break;
        }
    }
}
