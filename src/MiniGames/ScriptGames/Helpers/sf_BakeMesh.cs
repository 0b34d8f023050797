namespace ScriptFight;

/// <summary>Turns a figure into a cloud of small things, one at each corner of its skin, which dances along until it is let go.</summary>
public class sf_BakeMesh
{
    /// <summary>The template of the things ends up in the middle of this one.</summary>
    private const int Keeper = 10;

    public List<SceneObject>? list_Obj;
    public SceneObject? game;

    /// <summary>The skin of the figure, part by part.</summary>
    public MeshRenderer[] male = [];

    public void GeneratePoint(SceneObject sphere, SceneObject maleObj, Transform? parent)
    {
        male = maleObj.GetAllBelow<MeshRenderer>();
        game = maleObj;
        if (male.Sum(part => part.Mesh is { IsDestroyed: false } mesh ? mesh.Positions.Count : 0) <= Keeper) return;
        list_Obj ??= [];
        foreach (var part in male)
        {
            if (part.Mesh is not { IsDestroyed: false } mesh) continue;
            foreach (var corner in mesh.Positions)
                list_Obj.Add(World.Current.Instantiate(sphere, part.Transform.ToWorld(corner), Quaternion.Identity, parent));
        }

        sphere.Transform.SetParent(list_Obj[Keeper].Transform, false);
        sphere.Transform.LocalPosition = default;
    }

    /// <summary>Moves everything to where the figure is now.</summary>
    public void RefreshPoint()
    {
        if (list_Obj is null) return;
        var next = 0;
        foreach (var part in male)
        {
            if (part == null || part.Mesh is not { IsDestroyed: false } mesh) continue;
            for (var i = 0; i < mesh.Positions.Count && next < list_Obj.Count; i++)
                list_Obj[next++].Transform.Position = part.Transform.ToWorld(mesh.Positions[i]);
        }
    }

    public void Boom()
    {
        foreach (var point in list_Obj ?? [])
            if (point.Get<Body3D>() is { } body)
            {
                body.GravityShare = 1;
                body.Kind = BodyKind.Dynamic;
            }
    }
}
