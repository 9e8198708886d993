// Each cloud over the darkness is a picture that faces the camera. It also stores the cloud's slopes, so that the town can light them.
in vec3 vertexPosition;              // from -1 to 1 across, from 0 to 1 upwards
layout(location = 10) in mat4 place; // first row: the cloud's width, height, opacity and picture (negative: mirrored); last row: position
uniform mat4 viewProjection;
out vec2 uv;
flat out vec3 town;                  // the direction to the town's light; x: to the right, y: up, z: towards the eye
flat out vec2 air;                   // how deep in the dark the cloud stands, and its distance from the town
out float solid;                     // opacity: less at the foot of a cloud that stands in the light
flat out float side;                 // -1: the picture is mirrored

void main() {
    vec4 kind = place[0];
    vec3 foot = place[3].xyz;
    float phase = foot.x * 0.7 + foot.z * 0.4;
    vec3 ahead = normalize(vec3(viewProjection[0].w, viewProjection[1].w, viewProjection[2].w));
    vec3 right = normalize(vec3(viewProjection[0].x, viewProjection[1].x, viewProjection[2].x));
    vec3 up = normalize(vec3(0.0, 1.0, 0.0) - ahead * ahead.y);
    vec3 p = foot + right * (vertexPosition.x * kind.x * 0.5 + 0.35 * sin(time * 0.23 + phase))
                  + up * vertexPosition.y * kind.y * (1.0 + 0.03 * sin(time * 0.5 + phase));

    float picture = abs(kind.w) - 1.0;
    side = sign(kind.w);
    uv = vec2((mod(picture, 4.0) + 0.5 + vertexPosition.x * side * 0.5) / 4.0, (floor(picture / 4.0) + 1.0 - vertexPosition.y) / 2.0);

    vec3 from = foot - vec3(landArea.x + 0.5 / landArea.z, 0.0, landArea.y + 0.5 / landArea.w);
    vec3 light = normalize(vec3(-from.x, 0.35 * length(from.xz), -from.z));
    town = vec3(dot(light, right), dot(light, up), -dot(light, ahead));
    vec4 here = textureLod(landMap, (foot.xz - landArea.xy) * landArea.zw, 0.0);
    air = vec2(here.b, length(from.xz));
    solid = kind.z * mix(smoothstep(0.1, 0.8, here.r), 1.0, vertexPosition.y);
    gl_Position = viewProjection * vec4(p, 1.0);
}
