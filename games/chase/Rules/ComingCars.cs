namespace CarChase;

/// <summary>Sirens at the edge of the picture show from where police cars come, and grow while they do.</summary>
[Order(600)]
public sealed class ComingCars : Component
{
    /// <summary>Farther away nobody needs to know of a car, nearer its siren is as large as it gets.</summary>
    private const float Farthest = 30, Nearest = 12;

    private const float Smallest = 0.6f, Largest = 1.1f;

    /// <summary>From the edges of the picture, as shares of it; above there are signs.</summary>
    private const float Aside = 0.075f, Above = 0.19f, Below = 0.045f;

    /// <summary>On the screen, pivot in the middle. The first child points to the car.</summary>
    public List<Rectangle> sirens = [];

    protected override void OnLateUpdate()
    {
        if (World.MainCamera is not { IsDestroyed: false } eye) return;
        var cars = EnemyManager.Instance!.enemyList;
        var player = GameManager.Instance!.playerController.Transform.Position;
        for (var i = 0; i < sirens.Count; i++)
        {
            var car = i < cars.Count && !GameManager.Instance.IsgameOver && !cars[i].isDie ? cars[i] : null;
            var seen = car == null ? default : eye.WorldToView(car.Transform.Position);
            var isShown = car != null && (seen.X is < 0 or > 1 || seen.Y is < 0 or > 1);
            if (sirens[i].Object.IsActive != isShown) sirens[i].Object.SetActive(isShown);
            if (!isShown) continue;
            var room = ((Rectangle)sirens[i].Parent!).Size;
            var place = new Vector2(Math.Clamp(seen.X, Aside, 1 - Aside), Math.Clamp(seen.Y, Below, 1 - Above));
            sirens[i].AnchoredPosition = place * room;
            var way = new Vector2(seen.X, seen.Y) * room - sirens[i].AnchoredPosition;
            sirens[i][0].LocalEuler = new(0, 0, -MathF.Atan2(way.X, way.Y) * 180 / MathF.PI);
            var near = Math.Clamp((Farthest - Vector3.Distance(car!.Transform.Position, player)) / (Farthest - Nearest), 0, 1);
            sirens[i].LocalScale = new(Maths.Blend(Smallest, Largest, near) * (1 + 0.1f * MathF.Sin(Clock.Time * 14)));
        }
    }
}
