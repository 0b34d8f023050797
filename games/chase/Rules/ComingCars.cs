using Engine;

namespace CarChase;

/// <summary>On the camera: arrows at the edge of the picture show from where police cars come, and grow while they do.</summary>
[Order(600)]
public sealed class ComingCars : Component
{
    /// <summary>Farther away nobody needs to know of a car, nearer its arrow is as large as it gets.</summary>
    private const float Farthest = 30, Nearest = 10;

    private const float Smallest = 1.8f, Largest = 3.2f;

    /// <summary>From the edges of the picture; above there are signs.</summary>
    private const float Aside = 1.2f, Above = 5.4f, Below = 1.6f;

    public List<SpriteRenderer> arrows = [];

    private Camera eye = null!;

    protected override void OnStart() => eye = Get<Camera>()!;

    protected override void OnLateUpdate()
    {
        var cars = EnemyManager.Instance!.enemyList;
        var room = new Vector2(eye.HalfHeight * eye.Aspect, eye.HalfHeight);
        for (var i = 0; i < arrows.Count; i++)
        {
            var car = i < cars.Count && !GameManager.Instance!.IsgameOver ? cars[i] : null;
            var place = car == null ? Vector2.Zero : Transform.ToLocal(car.Transform.Position).AsVector2();
            var isShown = car != null && !car.isDie && (MathF.Abs(place.X) > room.X || MathF.Abs(place.Y) > room.Y);
            if (arrows[i].Object.IsActive != isShown) arrows[i].Object.SetActive(isShown);
            if (!isShown) continue;
            var arrow = arrows[i].Transform;
            var near = Math.Clamp((Farthest - place.Length()) / (Farthest - Nearest), 0, 1);
            arrow.LocalPosition = new(Math.Clamp(place.X, Aside - room.X, room.X - Aside), Math.Clamp(place.Y, Below - room.Y, room.Y - Above), arrow.LocalPosition.Z);
            arrow.LocalEuler = new(0, 0, -MathF.Atan2(place.X, place.Y) * 180 / MathF.PI);
            arrow.LocalScale = new(Maths.Blend(Smallest, Largest, near) * (1 + 0.12f * MathF.Sin(Clock.Time * 14)));
        }
    }
}
